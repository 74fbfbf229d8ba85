// The tips of the empty slots for the forms of blade, seal and dragon soul.
import { ItemIndex } from '../../src/items/things/ItemConst'
import { allForms } from '../cultivation/forms'
import { rows } from '../rows'
import { systems } from '../systems'

export default rows(
  'EquipTipsCfg',
  { key: (_row, i) => `${ItemIndex.doulihudun}_${allForms[i]?.slot}` },
  allForms.map(({ system, type }) => ({
    desc: `${type}<br/>${systems[system].opens}级开启${type}后化形于此`,
  })),
)
