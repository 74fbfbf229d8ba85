import { forms, rowsOf } from '../cultivation/forms'
import { rows } from '../rows'
import mysticBlade from '../tracks/mysticBlade'

export default rows(
  'XuanBingCfg',
  { key: ['lv'], references: { needItem: 'ItemCfg' } },
  rowsOf(forms.mysticBlade, mysticBlade),
)
