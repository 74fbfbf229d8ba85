// The tips of the empty slots for divine gear (神装).
import { ItemIndex } from '../../src/items/things/ItemConst'
import { workshops } from '../forging/godly'
import { rows } from '../rows'

const lands = '一二三四五六七八'

export default rows(
  'EquipTipsCfg',
  { key: (_row, slot) => `${ItemIndex.shenzhuang}_${slot}` },
  workshops.flatMap(({ pieces }, i) =>
    pieces.map(([name]) => ({ desc: `${name}：可在第${lands[i]}大陆的神装工坊打造` })),
  ),
)
