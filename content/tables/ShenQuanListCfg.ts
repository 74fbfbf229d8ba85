// The three realms of divine authority (神权), with the regalia and the ruler's shape of each.
import { pieces, realms } from '../cultivation/authority'
import { rows } from '../rows'

export default rows(
  'ShenQuanListCfg',
  { key: ['type'], references: { itemId: 'EquipCfg' } },
  realms.map(({ name, days, robe: [man, woman] }, i) => ({
    type: i + 1,
    name,
    days,
    modelId: [man, woman],
    itemId: pieces.filter(({ type }) => type === i + 1).map(({ id }) => id),
  })),
)
