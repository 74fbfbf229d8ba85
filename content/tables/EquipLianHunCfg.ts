// What each slot of equipment gives at each level of enchanting (附魔), and what the next level costs.
import { ItemIndex } from '../../src/items/things/ItemConst'
import type { LianHunRow } from '../../src/items/worn/tables'
import {
  attributesOfSlot,
  bonusOf,
  highestLevel,
  priceOf,
  type SlotSystemId,
  slotsOf,
} from '../forging/slots'
import { ITEM } from '../items/ids'
import { gearSets } from '../items/sets'
import { materialOf } from '../materials'
import { rows } from '../rows'

/** The slot of a ring. */
const RING = 6

/**
 * The rows of some slots of a container. A level can cost a second item besides the system's material; `count` is how
 * many of it are needed for each piece of the material.
 */
function levels(
  weiDu: number,
  id: SlotSystemId,
  slots: number[],
  secondItem?: [item: string, count: number],
) {
  const top = highestLevel(id)
  return slots.flatMap(part =>
    Array.from({ length: top + 1 }, (_, level): LianHunRow => {
      // each sign of the zodiac gives as much as a ring
      const [magic, magicPars] = attributesOfSlot(id, weiDu === ItemIndex.xingzuoEquip ? RING : part, level)
      const { pieces } = priceOf(id, level + 1)
      const cost = [
        [materialOf(id), pieces],
        ...(secondItem ? [[secondItem[0], pieces * secondItem[1]]] : []),
      ]
      return {
        weiDu,
        part,
        id: level,
        magic,
        magicPars,
        // enchanting treasures adds no share to their base attributes
        ...(weiDu !== ItemIndex.lianQi && bonusOf(id, level)),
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
    ...levels(ItemIndex.equip, 'so_fumo', slotsOf('so_fumo')),
    ...levels(
      ItemIndex.xingzuoEquip,
      'so_fumo',
      gearSets.zodiac.pieces.map((_, sign) => sign),
    ),
    ...levels(ItemIndex.lianQi, 'so_lianbao', slotsOf('so_lianbao'), [ITEM.spiritPearl, 1]),
  ],
)
