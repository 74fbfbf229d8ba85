import { FIGHTS, TRIO_ORDER } from '../pvp/arenas'
import { params } from '../rows'

export default params('Battle3v3ConstCfg', {
  /** Fights that count each day, and what one uses for one more. */
  wenDingMatchCount: FIGHTS,
  addBattleCountItem: TRIO_ORDER,
  /** What the best of a season wear. */
  fashionId: '103',
  weaponId: '202',
})
