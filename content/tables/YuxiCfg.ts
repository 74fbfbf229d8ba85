import { forms, rowsOf } from '../forms'
import { rows } from '../rows'
import jadeSeal from '../tracks/jadeSeal'

export default rows(
  'YuxiCfg',
  { key: ['lv'], points: { needItem: 'ItemCfg' } },
  rowsOf(forms.jadeSeal, jadeSeal),
)
