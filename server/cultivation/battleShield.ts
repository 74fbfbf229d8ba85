// The battle shield (战盾), raised star by star.
import { findRow } from '../../content/tables'
import { battleShield } from '../../src/cultivation/townsfolk/tracks'
import { ladder } from '../base/growth/ladder'
import { feature } from '../feature'

declare module '../base/Role' {
  interface Role {
    /** Stars of the battle shield. */
    battleShield?: number
  }
}

export default feature({
  parts: [ladder({ track: battleShield, field: 'battleShield', goal: ({ lv }) => lv })],
  /** The shield gives a chance to take no damage from a hit. */
  blowEffects: ({ role }) => ({ immune: findRow('ZhanDunCfg', role.battleShield ?? 0)?.immune ?? 0 }),
})
