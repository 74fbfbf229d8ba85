// The levels of the dragon soul (龙魂), with the price of the next one.
import { forms, rowsOf } from '../cultivation/forms'
import { rows } from '../rows'
import dragonSoul from '../tracks/dragonSoul'

export default rows(
  'LongHunCfg',
  { key: ['lv'], references: { needItem: 'ItemCfg' } },
  rowsOf(forms.dragonSoul, dragonSoul),
)
