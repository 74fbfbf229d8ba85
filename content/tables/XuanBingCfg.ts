import { forms, rowsOf } from '../cultivation/forms'
import { rows } from '../rows'
import mysticBlade from '../tracks/mysticBlade'

export default rows(
  'XuanBingCfg',
  { key: ['lv'], points: { needItem: 'ItemCfg' } },
  rowsOf(forms.mysticBlade, mysticBlade),
)
