// The stars of halos (光环), with the price of the next one.
import { halos, ladder } from '../character/auras'
import { rows } from '../rows'

// each tier looks different, so it is a halo of its own: `type` is its number, and `uires` its effect in windows
export default rows(
  'GuangHuanCfg',
  { key: ['star'], references: { needItem: 'ItemCfg' } },
  ladder(halos).map(row => ({ ...row, type: row.level, uires: row.res })),
)
