// The way into the world, the clocks, and the end of the connection.
import type { ReplyOf } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { type DisconnectCase, MsgType } from '../../config/enums'
import { Lang } from '../../config/Lang'
import { ConfigAPI } from '../ConfigAPI'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import { GameAPI } from '../GameAPI'
import { handle, onDone, onMessage } from '../handlers'
import { MyLog } from '../MyLog'
import { NetAPI } from '../NetAPI'
import {
  activeManager,
  buffManager,
  critterManager,
  critterNetDataManager,
  itemManager,
  mapControl,
  mapManager,
  msgManager,
  platform,
  rechargeManager,
  selfControl,
  selfData,
  skillManager,
  sysOpenManager,
  taskManager,
  tuJianManager,
  uiManager,
} from '../needs.handlers'
import { ServerTimeUtils } from '../ServerTimeUtils'

const bus = EventUtils.instance

handle(ProtoId.S_1, (result, message) => {
  NetAPI.getInstance().onLoginChecked()
  if (result !== 0) bus.emit(EventType.LOGIN_CHECK_RESP, result, null)
  if (result !== 0 || !message) return
  ServerTimeUtils.svrCurTime = message.serverCurTime
  ServerTimeUtils.svrOpenTime = message.openServerTime
  ConfigAPI.isOpenInvite = message.isOpen
  ConfigAPI.inviteOpenDay = message.openDay
  if (!GameAPI.selfData) selfData.create()
  bus.emit(EventType.LOGIN_CHECK_RESP, 0, message.list)
})

/** The login layer tells the player of a refusal. */
function handleLogin<I extends ProtoId>(id: I, run: (message: NonNullable<ReplyOf<I>>) => void): void {
  handle(id, (result, message) => {
    if (result !== 0) bus.emit(EventType.LOGIN_INIT_ERR_RESP, result)
    else if (message) run(message)
  })
}

handleLogin(ProtoId.S_3, message => {
  skillManager.initSkill(message.skillList)
  if (message.playerAttribute) critterNetDataManager.initPlayerAttrData(message.playerAttribute)
  GameAPI.selfData?.preInit(message)
  itemManager.setItemUserInfo(message)
  tuJianManager.setTuJianData(message.tuJianInfos)
  taskManager.updateVerediReward(message.vereDiTaskInfos)
})

handleLogin(ProtoId.S_4, message => GameAPI.selfData?.preInit1(message))

// Each step finds what the ones before it made. The server's times come last: the managers that start here still
// see those of the login check.
handleLogin(ProtoId.S_2, message => {
  const self = GameAPI.selfData
  if (!self) return
  if (!platform.isDebugPlat()) platform.reqSaveHistory()
  uiManager.showRedWelcome()
  self.init(message)
  GameAPI.mapUuId = message.mapUuid
  critterNetDataManager.initMainData(message)
  taskManager.initTask(self.playerDataPre)
  critterManager.addSelf()
  buffManager.initBuff(message.id, self.buffers)
  mapManager.updateCritterModel(self.critterData)
  if (GameAPI.self) mapManager.updateHunHuanEffect(GameAPI.self)
  selfControl.init()
  ServerTimeUtils.roleCreateTime = message.createTime
  bus.emit(EventType.INIT_MANAGER, 0)
  mapControl.init()
  if (message.kuaFuStatus === 1)
    NetAPI.getInstance().connectKuafu(message.address, message.port, message.token)
  else mapManager.doEnterMap(message.mapId, message.currentX, message.currentY)
  NetAPI.sendMsg(ProtoId.C_507)
  bus.emit(EventType.ENTER_GAME, 0)
  ServerTimeUtils.svrOpenTime = message.openServerTime
  ServerTimeUtils.birthOpenServerTime = message.birthOpenServerTime
  ServerTimeUtils.mergerServerTime = message.heFuTime
  ServerTimeUtils.mergerServerCount = message.heFuCount
  today = dayNow()
})

handle(ProtoId.S_8, (result, message) => {
  MyLog.log('主动断开链接msg：', message)
  MyLog.log('主动断开链接result：', result)
  if (result === 0 && message) NetAPI.getInstance().onSocketClosed(message.intValue as DisconnectCase)
})

onDone(ProtoId.S_9, ({ errorNum, param }) => msgManager.showErrorByCode(errorNum, param))

/** On this map burns a fire while the camp-fire activity is on. */
const FIRE_MAP = 'm1011'
const FIRE_NPC = 'm1091001'

/** The day whose limits and features the client has. */
let today = ''
const dayNow = () => new Date(ServerTimeUtils.getSvrTime()).toDateString()

function beginDay(): void {
  today = dayNow()
  NetAPI.sendMsg(ProtoId.C_522)
  rechargeManager.initGiftData(false)
  sysOpenManager.triggerByOpenDay()
  bus.emit(EventType.DAY_UPDATE)
  if (GameAPI.curMapId === FIRE_MAP && !activeManager.checkKaohuoNpc()) critterManager.removeCritter(FIRE_NPC)
}

onMessage(ProtoId.S_26, ({ strValue }) => {
  ServerTimeUtils.svrCurTime = Number(strValue)
  beginDay()
})
// who comes back after a broken line may have missed midnight
bus.on(ProtoId.S_12, () => {
  if (dayNow() !== today) beginDay()
})

// Experience gained.
onMessage(ProtoId.S_27, ({ strValue }) => {
  const gained = Number(strValue)
  if (!(gained > 0)) return
  bus.emit(EventType.PLAY_EXP_ANIMATION, gained)
  msgManager.showMsg(`${Lang.pc_getitem}经验*${gained}`, MsgType.RIGHT_BOTTOM)
})
