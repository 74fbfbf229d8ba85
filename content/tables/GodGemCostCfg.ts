import { things, workshops } from '../forging/godly'
import { rows } from '../rows'

export default rows(
  'GodGemCostCfg',
  {
    key: (_row, place) => place,
    references: { cost: { to: 'ItemCfg', ids: cost => cost.map(one => one.split(',')[0] ?? '') } },
  },
  workshops.flatMap(({ pieces }) => pieces.map(() => ({ cost: [`${things.release.id},1`] }))),
)
