import { SKILL_TUJIANSHEHUN } from '../../src/config/constants'
import { params } from '../rows'

export default params('TuJianConstCfg', {
  /** What the skill costs in ingots: some minutes of hunting. */
  activateMoney: 5000,
  tuoshiSkillidPrefix: SKILL_TUJIANSHEHUN,
  /** How many souls one can take out each day. */
  freeCount: 6,
  /** Charms for each minute that one doesn't want to wait. */
  kslhgold: 1,
})
