// The public cooldown: after each cast all skills wait, for a shorter time the higher the player's attack speed is.
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'

/** Minimum in ms. */
const SHORTEST = 300

export const publicCd = {
  /** In ms, at normal speed. */
  base: 850,
  /** In ms, at the player's current speed. */
  time: 850,
  /** The client's time of the last cast. */
  since: 0,
}

/** A cooldown in ms, shortened by the player's attack speed down to a minimum. */
export const bySpeed = (ms: number): number => Math.max(SHORTEST, ms / (GameAPI.me.attackSpeed || 1))

/** Runs whenever the player's attack speed changes. */
export function updatePublicSkillCd(): void {
  publicCd.time = bySpeed(publicCd.base)
}
/** The rest of the public cooldown in ms; negative once it is over. */
export const getPublicCdTime = (): number => publicCd.time - (ServerTimeUtils.clientTime - publicCd.since)
/** Whether the public cooldown is still running. */
export const isPublicCding = (): boolean => getPublicCdTime() > 0
