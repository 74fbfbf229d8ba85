import type { LianHunRow } from '../../src/items/worn/tables'
import { giftsOf, priceOf, type SlotSystemId, shareOf, slotsOf, topOf } from '../forging/slots'
import { ITEM } from '../items/ids'
import { materialOf } from '../materials'
import { rows } from '../rows'

const WORN = 2
const STARS = 4
const TREASURES = 29

/** One row for each slot and level. What else a level costs follows the material: [item, pieces for each one of it]. */
function levels(weiDu: number, id: SlotSystemId, slots: number[], beside?: [item: string, count: number]) {
  const top = topOf(id)
  return slots.flatMap(part =>
    Array.from({ length: top + 1 }, (_, level): LianHunRow => {
      // the signs have no part of their own, and give what the rings do
      const [magic, magicPars] = giftsOf(id, weiDu === STARS ? 6 : part, level)
      const { pieces } = priceOf(id, level + 1)
      const cost = [[materialOf(id), pieces], ...(beside ? [[beside[0], pieces * beside[1]]] : [])]
      return {
        weiDu,
        part,
        id: level,
        magic,
        magicPars,
        // the tips of treasures tell of no share
        ...(weiDu !== TREASURES && shareOf(id, level)),
        ...(level < top && {
          cumd: cost.map(([item]) => item).join(';'),
          cumCount: cost.map(([, count]) => count).join(';'),
        }),
      }
    }),
  )
}

export default rows(
  'EquipLianHunCfg',
  {
    key: ['weiDu', 'part', 'id'],
    references: { cumd: { to: 'ItemCfg', ids: items => items.split(';') } },
  },
  [
    ...levels(WORN, 'so_fumo', slotsOf('so_fumo')),
    ...levels(STARS, 'so_fumo', [...Array(12).keys()]),
    ...levels(TREASURES, 'so_lianbao', slotsOf('so_lianbao'), [ITEM.spiritPearl, 1]),
  ],
)
