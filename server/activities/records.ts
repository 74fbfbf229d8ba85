// A player's records in activities that don't use the counters of `server/base/activities.ts`. Each run of an activity
// starts with empty records.

import { runOf } from '../base/schedule'
import { feature } from '../feature'
import type { Game } from '../Game'
import type { Player } from '../world/Player'

interface ActivityRecords {
  /** When the run began to which the records belong. */
  since: number
  /** Keys of what the player has done or claimed. What a key means is up to the activity. */
  done: readonly string[]
  counts: Readonly<Record<string, number>>
  /** The counts of one day, and that day. */
  day: number
  today: Readonly<Record<string, number>>
}
declare module '../base/Role' {
  interface Role {
    /** The records by the id of the activity. */
    feasts?: Record<string, ActivityRecords>
  }
}

const startOfRun = (game: Game, id: string): number => runOf(game, id)?.start ?? 0

export function recordsOf({ game, role }: Player, id: string): ActivityRecords {
  const since = startOfRun(game, id)
  const records = role.feasts?.[id]
  if (records?.since !== since) return { since, done: [], counts: {}, day: game.today, today: {} }
  return records.day === game.today ? records : { ...records, day: game.today, today: {} }
}
function changeRecords(player: Player, id: string, change: Partial<ActivityRecords>): void {
  player.role.feasts = { ...player.role.feasts, [id]: { ...recordsOf(player, id), ...change } }
}

/** Whether the player has done or claimed something in this run. */
export const isDone = (player: Player, id: string, key: string): boolean =>
  recordsOf(player, id).done.includes(key)
export const markDone = (player: Player, id: string, ...keys: string[]): void =>
  changeRecords(player, id, { done: [...recordsOf(player, id).done, ...keys] })
/** Adds to a count, both in total and for today. */
export function addCount(player: Player, id: string, key: string, by = 1): void {
  const { counts, today } = recordsOf(player, id)
  const added = (all: Readonly<Record<string, number>>) => ({ ...all, [key]: (all[key] ?? 0) + by })
  changeRecords(player, id, { counts: added(counts), today: added(today) })
}

export default feature({
  newDay({ game, role }) {
    for (const [id, { since }] of Object.entries(role.feasts ?? {}))
      if (since !== startOfRun(game, id)) delete role.feasts?.[id]
  },
})
