// The levels of the jade seal (玉玺), with the price of the next one.
import { forms, rowsOf } from '../cultivation/forms'
import { rows } from '../rows'
import jadeSeal from '../tracks/jadeSeal'

export default rows(
  'YuxiCfg',
  { key: ['lv'], references: { needItem: 'ItemCfg' } },
  rowsOf(forms.jadeSeal, jadeSeal),
)
