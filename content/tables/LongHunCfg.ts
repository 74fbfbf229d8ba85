import { forms, rowsOf } from '../cultivation/forms'
import { rows } from '../rows'
import dragonSoul from '../tracks/dragonSoul'

export default rows(
  'LongHunCfg',
  { key: ['lv'], points: { needItem: 'ItemCfg' } },
  rowsOf(forms.dragonSoul, dragonSoul),
)
