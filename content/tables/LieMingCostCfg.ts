// The price of a hunt for destinies (猎命), by stage and the number of hunts.
import { costs } from '../cultivation/destiny'
import { rows } from '../rows'
import destiny from '../tracks/destiny'

export default rows(
  'LieMingCostCfg',
  { key: ({ index, range }) => `${index}_${range[0]}`, references: { needItem: 'ItemCfg' } },
  costs.map(({ index, range, count, diamond }) => ({
    index,
    range,
    needItem: [[destiny.material.id, count] as [string, number]],
    diamond,
  })),
)
