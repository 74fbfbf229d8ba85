import { DisconnectCase } from '../../config/enums'

/**
 * Also what the server answers to a browser that opens such an address. A page that reads it gets no more signs from the
 * server: these are in the fonts that it has from its start.
 */
export const NO_KEY = '这个链接不全或已失效，请向开服的朋友要新的'

/** Why the line ended, for a player who isn't in the world yet. */
export const farewell = (reason: DisconnectCase): string =>
  reason === DisconnectCase.noKey ? NO_KEY : '与服务器失去连接,请重新登录'
