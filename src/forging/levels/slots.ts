// The levels of the player's equipment slots. Only the server's replies change them, whichever window is open; windows
// draw what is stored here.
import type { Message } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { ArrayUtils } from '../../core/ArrayUtils'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { checkItemEnough, getItemInfo } from '../../items/things/queries'
import { type FindRow, type RaiseRequest, type SlotTrack, type Step, trackOf } from './tracks'

/** The result of an attempt to raise a slot. */
export interface Raised {
  track: SlotTrack
  slot: number
  /** The level before and after; the same if the attempt failed. */
  from: number
  to: number
}
declare module '../../core/events' {
  interface Events {
    SLOT_RAISED: [raised: Raised]
  }
}

const findRow: FindRow = (table, key) => DataManager.getData(table, key)
export const stepAt = (track: SlotTrack, slot: number, level: number): Step | undefined =>
  track.step(findRow, slot, level)

/** The levels by slot; undefined for containers that the server hasn't sent. */
export const levelsOf = ({ list, container }: SlotTrack): number[] | undefined =>
  GameAPI.me[list].find(({ weidu }) => weidu === container)?.lvs

/** Enters a reply of the server, and reports it to the pages. */
export function enterReply(ask: RaiseRequest, { container, slot, lv: to }: Message<'SlotLevel'>): void {
  const track = trackOf(ask, container)
  const levels = track && levelsOf(track)
  if (!levels) return
  const from = levels[slot] ?? 0
  ArrayUtils.put(levels, slot, to)
  EventUtils.instance.emit('SLOT_RAISED', { track, slot, from, to })
}

/** Whether a slot has a next level and the player can pay for it. */
export function canRaise(track: SlotTrack, slot: number): boolean {
  const level = levelsOf(track)?.[slot]
  if (level === undefined || (track.needsPiece && !getItemInfo(slot, track.container))) return false
  const step = stepAt(track, slot, level)
  return (
    step !== undefined &&
    stepAt(track, slot, level + 1) !== undefined &&
    (step.needLevel ?? 0) <= GameAPI.me.level &&
    step.coins <= GameAPI.me.allMoney &&
    step.things.every(([id, count]) => checkItemEnough(id, count))
  )
}
export const canRaiseAny = (...tracks: readonly SlotTrack[]): boolean =>
  tracks.some(track => levelsOf(track)?.some((_, slot) => canRaise(track, slot)))
