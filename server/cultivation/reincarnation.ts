// Reincarnation (转生), raised star by star. The first star and every tenth one bring a rebirth.
import { ATT } from '../../src/config/ATT'
import { rebirthsAt, reincarnation } from '../../src/cultivation/reincarnation/tracks'
import { ladder } from '../base/growth/ladder'
import { feature } from '../feature'

declare module '../base/Role' {
  interface Role {
    /** Stars of reincarnation. */
    reincarnation?: number
  }
}

export default feature({
  parts: [ladder({ track: reincarnation, field: 'reincarnation' })],
  attributes: { [ATT.net_zslevel]: role => rebirthsAt(role.reincarnation ?? 0) },
})
