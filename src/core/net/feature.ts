// The messages by which a player enters the world step by step, those that set the clocks, and the end of the
// connection.
import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { DisconnectCase } from '../../config/enums'
import { mapManager } from '../../needs/mapManager'
import { msgManager } from '../../needs/msgManager'
import { selfData } from '../../needs/selfData'
import { ConfigAPI } from '../ConfigAPI'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import { feature } from '../feature'
import { features } from '../features'
import { GameAPI } from '../GameAPI'
import { MyLog } from '../MyLog'
import { ServerTimeUtils } from '../ServerTimeUtils'
import { setTimeZone, wallHour } from '../wallTime'
import { NetAPI } from './NetAPI'
import { ReConnectManager } from './ReConnectManager'

const bus = EventUtils.instance

/** Makes the handler of a login step. If the server refuses, the login screen tells the player. */
const loginStep =
  <M>(run: (message: M) => void) =>
  (result: number, message: M | undefined): void => {
    if (result !== 0) bus.emit(EventType.LOGIN_INIT_ERR_RESP, result)
    else if (message) run(message)
  }

/** The beginning of the day to which the client's daily limits and features belong. */
let today = 0
const currentDay = () => wallHour(ServerTimeUtils.getSvrTime())

function setServerTimes(message: Message<'LoginInitResponse'>): void {
  setTimeZone(message.zone)
  ServerTimeUtils.svrOpenTime = message.openServerTime
  ServerTimeUtils.birthOpenServerTime = message.birthOpenServerTime
  ServerTimeUtils.mergerServerTime = message.heFuTime
  ServerTimeUtils.mergerServerCount = message.heFuCount
}

/** Takes all login data, for a player who is already in the world. */
function applyLoginData({ prepared, looks, record }: Message<'TidingsResp'>): void {
  // the player's class was changed but the answer was lost: he has to sign in again with the new class
  if (record && record.vocation !== GameAPI.me.job) {
    NetAPI.getInstance().onSocketClosed(DisconnectCase.changeProfession)
    return
  }
  if (!prepared || !looks || !record) return
  setServerTimes(record)
  selfData.renew(self => {
    features.runStep('prepared', prepared, self)
    features.runStep('looks', looks, self)
    features.runStep('record', record, self)
  })
}

/**
 * Requests all login data again once all features are loaded. Messages that wait for those features are older than this
 * data, and would overwrite it with outdated values.
 */
const refreshWhenLoaded = (): void => features.whenLoaded(() => NetAPI.sendMsg(ProtoId.C_42))

function beginDay(): void {
  today = currentDay()
  features.runStep('newDay')
  bus.emit(EventType.DAY_UPDATE)
}

export default feature({
  fills: [
    () => {
      NetAPI.reconnect = () => ReConnectManager.getInstance().lost()
    },
  ],

  results: {
    [ProtoId.S_1](result, message) {
      NetAPI.getInstance().onLoginChecked()
      if (result !== 0) bus.emit(EventType.LOGIN_CHECK_RESP, result, null)
      if (result !== 0 || !message) return
      setTimeZone(message.zone)
      ServerTimeUtils.svrCurTime = message.serverCurTime
      ServerTimeUtils.svrOpenTime = message.openServerTime
      ConfigAPI.isOpenInvite = message.isOpen
      ConfigAPI.inviteOpenDay = message.openDay
      if (!GameAPI.selfData) selfData.create()
      bus.emit(EventType.LOGIN_CHECK_RESP, 0, message.list)
    },

    [ProtoId.S_3]: loginStep(message => features.runStep('prepared', message, GameAPI.me)),
    [ProtoId.S_4]: loginStep(message => features.runStep('looks', message, GameAPI.me)),
    // The server's times are set last: managers that start here still see those of the login request.
    [ProtoId.S_2]: loginStep(message => {
      GameAPI.mapUuId = message.mapUuid
      features.runStep('record', message, GameAPI.me)
      ServerTimeUtils.roleCreateTime = message.createTime
      bus.emit(EventType.INIT_MANAGER, 0)
      if (message.kuaFuStatus === 1)
        NetAPI.getInstance().connectKuafu(message.address, message.port, message.token)
      else mapManager.doEnterMap(message.mapId, message.currentX, message.currentY)
      bus.emit(EventType.ENTER_GAME, 0)
      setServerTimes(message)
      today = currentDay()
    }),

    [ProtoId.S_8](result, message) {
      MyLog.log('主动断开链接msg：', message)
      MyLog.log('主动断开链接result：', result)
      if (result === 0 && message) NetAPI.getInstance().onSocketClosed(message.why as DisconnectCase)
    },
    [ProtoId.S_26](_result, message) {
      if (!message) return
      ServerTimeUtils.svrCurTime = Number(message.time)
      beginDay()
    },
  },

  messages: {
    [ProtoId.S_9]: ({ errorNum, param }) => msgManager.showErrorByCode(errorNum, param),
    [ProtoId.S_631]: ({ address, port, token }) => NetAPI.getInstance().connectKuafu(address, port, token),
  },

  events: {
    // The connection was restored. First, the client takes all that it may have missed.
    [ProtoId.S_11](result, message) {
      if (result !== 0 || !message) return
      if (message.serverCurTime) ServerTimeUtils.correct(message.serverCurTime)
      // it may have missed midnight, too
      if (currentDay() !== today) beginDay()
      applyLoginData(message)
      if (features.areLoading) refreshWhenLoaded()
    },
    [EventType.GAME_WIN_CHANGE]: () => NetAPI.getInstance().ping(),
    [ProtoId.S_12]: () => NetAPI.getInstance().endLostRequests(),
    [ProtoId.S_42](_result, message) {
      if (features.areLoading) refreshWhenLoaded()
      else if (message) applyLoginData(message)
    },
  },

  ended: () => NetAPI.destroyInstance(),
})
