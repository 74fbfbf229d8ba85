import { row } from '../../content/tables'
import { battleShield } from '../../src/cultivation/townsfolk/tracks'
import { ladder } from '../base/growth/ladder'
import { feature } from '../feature'

declare module '../base/Role' {
  interface Role {
    /** Stars of its shield. */
    battleShield?: number
  }
}

export default feature({
  parts: [ladder({ track: battleShield, field: 'battleShield', goal: ({ lv }) => lv })],
  /** Now and then it catches a blow. */
  gifts: ({ role }) => ({ immune: row('ZhanDunCfg', role.battleShield ?? 0)?.immune ?? 0 }),
})
