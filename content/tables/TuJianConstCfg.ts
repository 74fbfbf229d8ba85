// The parameters of the codex (图鉴).
import { SKILL_TUJIANSHEHUN } from '../../src/config/constants'
import { params } from '../rows'

export default params('TuJianConstCfg', {
  /** The price in coins of the skill that takes souls: some minutes of hunting. */
  activateMoney: 5000,
  tuoshiSkillidPrefix: SKILL_TUJIANSHEHUN,
  /** How many refined souls a player can take out each day. */
  freeCount: 6,
  /** The price in charms of finishing a refinement a minute earlier. */
  kslhgold: 1,
})
