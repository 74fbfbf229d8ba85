// Who and what is on the map, as the server tells it.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { langOf } from '../../config/Lang'
import { guard } from '../../engine/faults'
import type { CritterType } from '../../world/CritterConst'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import { GameAPI } from '../GameAPI'
import { GameUtils } from '../GameUtils'
import { onDone, onMessage } from '../handlers'
import { MyLog } from '../MyLog'
import { attrChangeManager, critterManager, mapManager, msgManager } from '../needs.handlers'
import { TimeManager } from '../TimeManager'

const bus = EventUtils.instance
const PLAYER: CritterType.PLAYER = 101
const idsOf = (list: { id: string }[]) => list.map(({ id }) => id)

// ---- in sight, and out of it ----

onMessage(ProtoId.S_15, message => {
  mapManager.addUsers(message)
  bus.emit(EventType.ADD_PLAYER, idsOf(message.chrList))
})
onMessage(ProtoId.S_16, message => {
  mapManager.addMonster(message)
  bus.emit(EventType.ADD_MONSTER, idsOf(message.chrList))
})
onMessage(ProtoId.S_17, ({ chrList }) => {
  for (const drop of chrList) guard(() => mapManager.addDropItem(drop))
})
onMessage(ProtoId.S_18, message => mapManager.addEyeParters(message))
onMessage(ProtoId.S_19, message => {
  for (const { id } of message.chrList) MyLog.log('陷阱A====', id)
  mapManager.addTraps(message)
})
onMessage(ProtoId.S_20, message => mapManager.addEyePets(message))
onMessage(ProtoId.S_456, ({ strValue }) => mapManager.removeCritter(strValue))
onMessage(ProtoId.S_462, message => {
  for (const id of message.list) MyLog.log('陷阱R======', id)
  mapManager.removeCritters(message)
})
onMessage(ProtoId.S_741, pet => mapManager.updatePickPet(pet))

// ---- drops ----

onMessage(ProtoId.S_501, message => mapManager.addDropsItems(message))
onMessage(ProtoId.S_503, ({ strValue }) => critterManager.removeCritter(strValue))
// What was reserved for its owner is now anybody's.
onMessage(ProtoId.S_524, ({ strValue }) => {
  const drop = critterManager.getCritter(strValue)
  if (!drop) return
  drop.setAttValue(ATT.net_item_owner, -1)
  bus.emit(EventType.DROP_ITEM_ADDED, strValue)
})

// ---- changes ----

onDone(ProtoId.S_23, ({ strValue, strValue2 }) => mapManager.doUserTranserform(strValue, Number(strValue2)))
onDone(ProtoId.S_24, ({ strValue }) => mapManager.doUserTranserform(strValue, 0))
onDone(ProtoId.S_604, ({ strValue }) => mapManager.critterDie(strValue))
onDone(ProtoId.S_606, message => mapManager.critterReliveResp(message))
onMessage(ProtoId.S_603, message => attrChangeManager.setPlayerAttr(message))
onMessage(ProtoId.S_618, message => attrChangeManager.setPlayerAttr(message))
onDone(ProtoId.S_212, ({ strValue, intValue }) =>
  critterManager.getCritter(strValue)?.setAttValue(ATT.net_bafulv, intValue),
)

// An act of another player at the camp fire, and what it won.
onDone(ProtoId.S_182, ({ strValue: who, strValue2: itemId, intValue: count, intValue2: act }) => {
  if (who === GameAPI.selfId) return
  const figure = critterManager.getCritter(who)
  if (!figure) return
  figure.doKaohuo(act === 10)
  TimeManager.doOnce(() => critterManager.getCritter(who)?.showQipo(itemId, count), 2)
})

// A guild has taken the city; its members' name plates show it.
onDone(ProtoId.S_105, ({ strValue }) => {
  if (GameAPI.selfData) GameAPI.selfData.gongshaHanghuiId = strValue
  try {
    GameAPI.self?.mHead?.updateName()
    // the dead too, since they rise again
    const players = critterManager.getNearCritters(figure => figure.type === PLAYER, Number.POSITIVE_INFINITY)
    for (const player of players) player.mHead?.updateName()
  } catch (error) {
    GameUtils.reportError(error)
  }
})

// The player's attack mode: the answer to a change, and a change by the server.
for (const id of [ProtoId.S_610, ProtoId.S_611] as const)
  onDone(id, ({ intValue: mode }) => {
    if (GameAPI.selfData) GameAPI.selfData.attackMode = mode
    msgManager.showError('e_pk1', [langOf(`pc_pkname${mode}`)])
    bus.emit(EventType.PKMODE_CHANGE, mode)
  })
