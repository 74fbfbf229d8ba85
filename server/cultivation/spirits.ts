// Spirits of old weapons (器灵), raised with the dust of recycled ones. A player wears three of each kind, but only one of
// the last. Their common heart (器灵之心) has a level of its own.

import { gradeAt, LEVELS, spiritOf } from '../../content/forging/spirits'
import { stepsDueBy } from '../../content/progression'
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { groupOf, groups, rankOf } from '../../src/cultivation/spirits/groups'
import { heart } from '../../src/cultivation/spirits/track'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { type Item, itemAt, makeItem, sendItems } from '../base/goods/bag'
import { charge } from '../base/goods/price'
import { updateStrength } from '../base/growth/character'
import { magicsOfRow } from '../base/growth/climb'
import { ladder } from '../base/growth/ladder'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import type { Player } from '../world/Player'
import { isOpen, needSystem } from '../world/rules'

declare module '../base/Role' {
  interface Role {
    /** The level of the heart of all spirits. */
    spiritHeart?: number
  }
}

const { qiling, qilingBag } = ItemIndex
const levelOf = ({ lv }: Item): number => lv || 1
/** The row for a spirit's level: its attributes, the price of the next level, and what recycling gives. */
export const spiritRow = (spirit: Item) => findRow('QiLingLvUpCfg', spirit.id, levelOf(spirit))

/** The rank of the spirit in a slot: -1 for an empty slot. */
function rankAt(player: Player, slot: number): number {
  const worn = itemAt(player, qiling, slot)
  return worn ? rankOf(findRow('EquipCfg', worn.id)?.quality, worn.lv) : -1
}

export default feature({
  parts: [ladder({ track: heart, field: 'spiritHeart' })],
  record: ({ role }) => ({ qiLingZhiXinLevel: role.spiritHeart ?? 0 }),

  *magics({ role }) {
    for (const item of role.items ?? []) {
      const level = item.currentIndexX === qiling && spiritRow(item)
      if (!level) continue
      yield* magicsOfRow({ magic: level.magics ?? [], magicPars: level.magicsPars ?? [] })
      yield* magicsOfRow({ magic: level.specialMagics ?? [], magicPars: level.specialMagicsPars ?? [] })
    }
  },
  matures(player) {
    if (!isOpen(player, heart.system)) return
    const lv = Math.max(1, Math.min(LEVELS, stepsDueBy(heart.system, player.lv, LEVELS)))
    const grade = Math.max(0, gradeAt(player.lv))
    for (const [kind, group] of groups.entries())
      for (const slot of group)
        player.role.items?.push({ ...makeItem(player, spiritOf(kind, grade), 1, qiling, slot), lv })
  },

  room: (_, container) =>
    container === qilingBag ? Number(findRow('ConstCfg', 'qiLingBagMax')?.value ?? 0) : 0,

  /** A spirit goes into the requested slot, otherwise into a free slot of its kind or that of the weakest spirit. */
  fits(player, gear, wanted) {
    if (gear.otherIndex !== qiling) return undefined
    needSystem(player, heart.system)
    const group = groupOf(gear.putSpace)
    if (group.includes(wanted)) return wanted
    return group.toSorted((a, b) => rankAt(player, a) - rankAt(player, b))[0]
  },

  requests: {
    [ProtoId.C_345](player, { slot }) {
      needSystem(player, heart.system)
      const spirit = itemAt(player, qiling, slot)
      if (!spirit) throw new Refusal('e_item')
      const { needItem } = spiritRow(spirit) ?? {}
      if (!needItem) throw new Refusal('e_max')
      charge(player, { things: needItem })
      spirit.lv = levelOf(spirit) + 1
      sendItems(player, [spirit])
      updateStrength(player)
      return null
    },
  },
})
