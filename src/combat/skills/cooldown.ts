// All skills wait for each other, the less the faster the player strikes.
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'

const SHORTEST = 300

export const publicCd = {
  /** In ms, at normal speed. */
  base: 850,
  /** The one in force. */
  time: 850,
  /** The client's time of the last cast. */
  since: 0,
}

/** Divided by the player's speed, but never below a limit. */
export const bySpeed = (ms: number): number => Math.max(SHORTEST, ms / (GameAPI.me.attackSpeed || 1))

export function updatePublicSkillCd(): void {
  publicCd.time = bySpeed(publicCd.base)
}
/** What is left, in ms; below 0 when it is over. */
export const getPublicCdTime = (): number => publicCd.time - (ServerTimeUtils.clientTime - publicCd.since)
export const isPublicCding = (): boolean => getPublicCdTime() > 0
