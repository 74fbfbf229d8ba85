import { ItemIndex } from '../../src/items/things/ItemConst'
import { allForms } from '../cultivation/forms'
import { rows } from '../rows'
import { systems } from '../systems'

// They come by themselves.
export default rows(
  'EquipTipsCfg',
  { key: (_row, i) => `${ItemIndex.doulihudun}_${allForms[i]?.slot}` },
  allForms.map(({ system, type }) => ({
    desc: `${type}<br/>${systems[system].opens}级开启${type}后化形于此`,
  })),
)
