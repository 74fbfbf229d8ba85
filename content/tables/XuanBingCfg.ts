// The levels of the mystic blade (玄兵), with the price of the next one.
import { forms, rowsOf } from '../cultivation/forms'
import { rows } from '../rows'
import mysticBlade from '../tracks/mysticBlade'

export default rows(
  'XuanBingCfg',
  { key: ['lv'], references: { needItem: 'ItemCfg' } },
  rowsOf(forms.mysticBlade, mysticBlade),
)
