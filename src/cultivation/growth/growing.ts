// The client's half of a `Track`: the player's level, whether he can pay for the next step, and the red dot and the
// hint that tell him.
import type { Message } from '../../../protocol/codec'
import { replyOf } from '../../../protocol/maps'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { AudioManager, SoundName } from '../../core/AudioManager'
import { EventUtils } from '../../core/EventUtils'
import type { Events } from '../../core/events'
import type { Feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import type { RedDot } from '../../hud/redpoints/RedDot'
import type { RedPointId } from '../../hud/redpoints/RedPointId'
import { ItemManager } from '../../items/things/ItemManager'
import { rungOf, type Stage, stageOf, type Tables, type Track } from './Track'

declare module '../../core/events' {
  interface Events {
    /** The server has answered the request for a step. `branch` is '' for tracks without branches. */
    TRACK_STEP: [track: Track, branch: string]
  }
}

const tables: Tables = (table, key) => DataManager.getData(table, key)
const myAttribute = (att: ATT): number => GameAPI.numberOf(att)

/** The player's level on a track, or on one of its branches. */
export function levelOf({ at }: Track, branch = ''): number {
  if (typeof at === 'number') return myAttribute(at)
  return at.get(GameAPI.me, branch) ?? 0
}
/** What the track gives the player now, and what its next step costs and gives. */
export const stageOfPlayer = (track: Track, branch = ''): Stage =>
  stageOf(track, tables, levelOf(track, branch), branch)
/** The player's points for a track whose steps cost its own points, such as spirit for cultivation. */
export const pointsOf = ({ points }: Track): number => (points ? myAttribute(points.at) : 0)

/** The body of a request for a step: the wanted level, or the branch. */
export type StepBody = Message<'GrowTo'> | Message<'GrowBranch'> | Message<'Id'>
/** Requests the next step. */
export function askStep({ ask }: Track, body?: StepBody): void {
  // the type of `ask` doesn't say which of these bodies the request takes
  NetAPI.sendMsg(ask, body as undefined)
}

/** Whether there is a next step, and the player has the money and items that it costs. */
export const canPay = ({ cost }: Stage): boolean =>
  cost !== undefined &&
  cost.coins <= GameUtils.getOwnerMoney(cost.kind) &&
  cost.things.every(([id, count]) => ItemManager.getAllItemCountById(id) >= count)

/** Whether the player can take the next step now: he has its price and meets its conditions. */
export function canStep(track: Track, branch = ''): boolean {
  const stage = stageOfPlayer(track, branch)
  const { cost } = stage
  return (
    cost !== undefined &&
    canPay(stage) &&
    cost.points <= pointsOf(track) &&
    cost.day <= ServerTimeUtils.getOpenServerDay() &&
    cost.level <= GameAPI.me.level &&
    cost.rebirths <= myAttribute(ATT.net_zslevel)
  )
}

interface Dot {
  /** The line in the list of possible upgrades: by default that of the track's system; `null` for none. */
  hint?: string | null
  /** Only the hint appears; the button gets no red dot. */
  isHintOnly?: true
  /** All branches. */
  branches?: () => readonly (string | number)[]
  /** Whether the dot is lit, if that depends on more than a step. */
  isDue?: () => boolean
  /** Changes of these make it check again, besides the track's own. */
  attributes?: readonly ATT[]
  events?: readonly (keyof Events)[]
}
/** A red dot that is lit while the player can take a step. `growing` registers one by itself. */
export function dotOf(track: Track, options: Dot = {}): RedDot {
  const { hint = track.system, branches = () => [''], attributes = [], events = [] } = options
  const { isDue = () => branches().some(branch => canStep(track, String(branch))) } = options
  const { at, points, system } = track
  return {
    system,
    ...(hint !== null && { hint }),
    ...(options.isHintOnly && { isHintOnly: true }),
    isDue,
    money: true,
    attributes: [
      ATT.net_level,
      ...(typeof at === 'number' ? [at] : []),
      ...(points ? [points.at] : []),
      ...attributes,
    ],
    events: ['TRACK_STEP', ...events],
    items: () => costsOf(track),
  }
}

/**
 * The argument of the events that single tracks have for their steps. The experience is always 0, since these tracks
 * have levels only.
 */
export const stepFrom = (oldlv: number) => ({ oldlv, oldexp: 0 })

interface Growing extends Dot {
  /** The name of its red dot. */
  dot?: keyof typeof RedPointId
  /** Runs after each answer, with the level before the step. */
  stepped?: (before: number, branch: string) => void
}

/** Makes the part of a feature that handles the answers and lights the red dot. */
export function growing(track: Track, options: Growing = {}): Feature {
  const { dot, branches = () => [''], stepped } = options
  const onAnswer = (result: number, message?: { branch?: number; lv?: number }) => {
    if (result !== 0) return
    const branch = options.branches ? String(message?.branch) : ''
    const level = message?.lv
    // An answer with a body has the level after the attempt. It is 0 only if the first attempt on a branch has failed,
    // so without branches an answer without a level is ignored.
    if (!options.branches && replyOf(track.ask) && !(Number(level) > 0)) return
    // ignores branches that don't exist
    if (!branches().some(known => String(known) === branch)) return
    // the server sends a changed attribute before the answer, so the old level is already gone
    const before = typeof track.at === 'number' && level ? level - 1 : levelOf(track, branch)
    if (level !== undefined) setLevel(track, level, branch)
    if (levelOf(track, branch) > before) AudioManager.playSound(SoundName.won)
    stepped?.(before, branch)
    EventUtils.instance.emit('TRACK_STEP', track, branch)
  }
  return { results: { [track.ask]: onAnswer }, ...(dot && { redDots: { [dot]: dotOf(track, options) } }) }
}

function setLevel({ at }: Track, level: number, branch: string): void {
  if (typeof at === 'number') GameAPI.setPlayerValue(at, level)
  else at.set?.(GameAPI.me, level, branch)
}

/** The items that any step of the track costs. */
function costsOf(track: Track): string[] {
  const all = rows(track.table).flatMap(row => rungOf(track, row, tables).things.map(([id]) => id))
  return [...new Set(all)]
}
