// The parameters of the fights of three against three (问鼎天下).
import { PRIZED_FIGHTS, TRIO_ORDER } from '../pvp/arenas'
import { params } from '../rows'

export default params('Battle3v3ConstCfg', {
  /** How many fights a day bring prizes, and the item that allows one more. */
  wenDingMatchCount: PRIZED_FIGHTS,
  addBattleCountItem: TRIO_ORDER,
  /** The clothes and the weapon that the best players of a season get. */
  fashionId: '103',
  weaponId: '202',
})
