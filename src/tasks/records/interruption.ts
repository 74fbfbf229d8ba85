// What the player's figure is doing is kept on the device, so that it goes on after a broken line, or when the page was
// loaded anew. Whoever stood still stands still.
import { hunt, type Prey, quarry } from '../../combat/auto/hunt'
import type { Plan } from '../../combat/auto/Journey'
import { SelfControl } from '../../combat/auto/SelfControl'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'
import { storage } from '../../engine/storage'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { CritterType } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'
import { MapManager } from '../../world/map/MapManager'
import { auto, fightsByHand, goOnFromHere, whenIdle } from './mainTask'

interface Deed {
  player: string
  map: string
  /** The task that was chosen in place of the main one. */
  task: string
  /** He fights: these, or with null everybody who comes near. */
  prey?: Prey | null
  way?: Plan
}

const KEY = 'deed'
/** Seconds between two looks at what he does. */
const EACH = 1
/** Seconds for which one may stand between two deeds, as while the server answers. */
const STANDS = 5

let deed = ''
let busyAt = 0
let isHeld = false
let timer = 0

/** A monster that the player strikes by hand. */
function isAtMonster(): boolean {
  const { attackTargetId, targetId } = GameAPI.selfData ?? {}
  const foe = CritterManager.instance.getCritter(attackTargetId ?? targetId ?? '')
  return foe?.type === CritterType.MONSTER && fightsByHand()
}

function present(): Deed | null {
  const { selfData, self, selfId: player, curMapId: map } = GameAPI
  if (!selfData || !self || self.isDead()) return null
  const { journey, isCollecting } = SelfControl.getInstance()
  const common = { player, map, task: auto.chosen }
  if (selfData.isAutoFighting) return { ...common, prey: hunt.prey }
  // the main task finds its way again
  if (journey.plan && !auto.isLeading) return { ...common, way: journey.plan }
  if (isAtMonster()) return { ...common, prey: quarry() }
  const isBusy =
    journey.plan || isCollecting || selfData.targetCmd || UIManager.instance?.isOpened(PANEL_ID.TaskPanel)
  return isBusy ? common : null
}

function keep(next: string): void {
  if (next === deed) return
  deed = next
  if (next) storage.set(KEY, next)
  else storage.remove(KEY)
}

function look(): void {
  if (isHeld || MapManager.isMapChanging) return
  const now = present()
  if (now) busyAt = ServerTimeUtils.clientTime
  if (now) keep(JSON.stringify(now))
  else if (ServerTimeUtils.clientTime > busyAt + STANDS * 1000) keep('')
}

function read(): Deed | null {
  try {
    const kept = JSON.parse(deed || 'null') as Deed | null
    return kept?.player === GameAPI.selfId ? kept : null
  } catch {
    return null
  }
}

export const interruption = {
  begin(): void {
    deed = storage.get(KEY) ?? ''
    timer = TimeManager.doLoop(look, EACH)
  },
  end(): void {
    TimeManager.clearTimer(timer)
    isHeld = false
  },
  /** While there is no line the figure may have stopped by itself. */
  hold(isMending: boolean): void {
    isHeld = isMending
  },

  goOn(): void {
    busyAt = ServerTimeUtils.clientTime
    const last = read()
    if (!last) return
    auto.chosen ||= last.task
    const { map, prey, way } = last
    const isHere = map === GameAPI.curMapId
    if (prey !== undefined && isHere) {
      // a foe doesn't wait
      const isIdle = !GameAPI.selfData?.isAutoFighting && !GameAPI.self?.isDead()
      if (isIdle) SelfControl.getInstance().startAutoFight(false, prey)
    } else whenIdle(() => (way && isHere ? setOut(way) : goOnFromHere()))
  },
}

function setOut({ goal: { map, x, y, type, transfer }, command }: Plan): void {
  SelfControl.startAutoMoveToMap(map, x, y, type, command, transfer)
}
