// The appraisal of divine gear (神装鉴定): its price, and the additions that improve the result.
import type { ItemCount, Row } from '../../src/config/tables'
import { materials, slotOf, unappraisedId, workshops } from '../forging/godly'
import { rows } from '../rows'

const itemLink = { to: 'ItemCfg', ids: ([id]: ItemCount) => [id] } as const

export default rows(
  'GodEquipJdCfg',
  { key: ['itemId'], references: { itemId: 'ItemCfg', costitem: itemLink, costitem2: 'ItemCfg' } },
  workshops.flatMap(({ pieces }, i) =>
    pieces.flatMap((_, n) =>
      [false, true].map(
        (isSecret): Row<'GodEquipJdCfg'> => ({
          itemId: unappraisedId(slotOf(i, n), isSecret),
          place: slotOf(i, n),
          rolls: isSecret ? 2 : 1,
          costitem: [materials.appraisal.id, 1] as const,
          costitem2: [
            [materials.dust.id, 1],
            [materials.marrow.id, 1],
          ] as const,
        }),
      ),
    ),
  ),
)
