import { ProtoId } from '../../../protocol/ids'
import { hunt } from '../../combat/auto/hunt'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { CmdUtils } from '../../core/CmdUtils'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { TimeManager } from '../../core/TimeManager'
import type { FlameRow } from './tables'

/** How many torches go into it at once. */
export const BUNDLE = 10
const FIRE = 'm80702001'
/** Seconds of their flight. */
const FLIGHT = 2

/** How a fire burns that has had `heat` torches, and what comes next. */
export function flameAt(heat: number): { flame: FlameRow | undefined; next: FlameRow | undefined } {
  const rows = DataManager.getDatas('FireConstCfg') ?? []
  const at = rows.findLastIndex(row => row.heat <= heat)
  return { flame: rows[at], next: rows[at + 1] }
}

export const torches = (): number => GameAPI.numberOf(ATT.campFireCount)

/** Throws torches into the fire, as others see it, and shows what they bring. */
export function feed(count: number): void {
  NetAPI.sendMsgCallBack(ProtoId.C_181, { torches: count }, (reply, result) => {
    if (result !== 0 || !reply) return
    const [item = '', found = ''] = reply.things.split(',')
    GameAPI.self?.doKaohuo(count === BUNDLE)
    if (item) TimeManager.doOnce(() => GameAPI.self?.showQipo(item, found), FLIGHT)
  })
}

/** Walks there, and asks what to throw in. */
export const goToFire = (): void => CmdUtils.doCmd(['npc', FIRE])

/** Gathers the tinder that grows around it, until the player does something else. */
export function gatherTinder(): void {
  const tinder = DataManager.getDatas('CollectCfg')?.find(({ mapId }) => mapId === GameAPI.curMapId)
  const { initX = 0, initY = 0 } = DataManager.getData('NpcCfg', FIRE) ?? {}
  if (tinder) CmdUtils.doCmd(['collect', tinder.id, GameAPI.curMapId, initX, initY])
}
export const isGathering = (): boolean => hunt.errand !== null
