import { DisconnectCase } from '../../config/enums'

/**
 * The text for an invalid link. The server sends the same text to browsers that open such a link. Such a page can't
 * load more glyphs from the server, so this text must only use those in the initial fonts.
 */
export const NO_KEY = '这个链接不全或已失效，请向开服的朋友要新的'

/** The reason why the connection ended, for a player who isn't in the world yet. */
export const farewell = (reason: DisconnectCase): string =>
  reason === DisconnectCase.noKey ? NO_KEY : '与服务器失去连接,请重新登录'
