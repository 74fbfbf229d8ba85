import { DisconnectCase } from '../../config/enums'

/** Also what the server answers to a browser that opens such an address. */
export const NO_KEY = '这个地址没有钥匙，或钥匙已更换，请向开服的人要完整的新地址'

/** Why the line ended, for somebody who isn't in the world yet. */
export const farewell = (reason: DisconnectCase): string =>
  reason === DisconnectCase.noKey ? NO_KEY : '与服务器失去连接,请重新登录'
