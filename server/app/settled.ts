// If a new version moves systems to higher levels, they stay open to players who already had them.
import { ATT } from '../../src/config/ATT'
import { feature } from '../feature'

declare module '../base/Role' {
  interface Role {
    /** The character's level when the levels of systems last changed. */
    settledLevel?: number
  }
}
declare module '../disk/Store' {
  interface Kept {
    /** The version of the opening levels for which `settledLevel` is set. */
    openings?: number
  }
}

/** The version of the opening levels. Raise it with each change that moves systems to higher levels. */
const PLAN = 2

export default feature({
  attributes: { [ATT.settledLevel]: role => role.settledLevel ?? 0 },
  // runs before the first player enters
  everySecond({ store: { kept } }) {
    if (kept.openings === PLAN) return
    for (const role of Object.values(kept.roles)) role.settledLevel = role.lv
    kept.openings = PLAN
  },
})
