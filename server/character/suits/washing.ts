// Washing (洗炼) the ornaments of gods and demons, attribute by attribute. A paid result is stored until the player saves
// it or washes again.
import { findRow, table } from '../../../content/tables'
import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { attributesOf, washedValue } from '../../../src/character/suits/washed'
import { ItemIndex } from '../../../src/items/things/ItemConst'
import { itemAt } from '../../base/goods/bag'
import { charge } from '../../base/goods/price'
import { updateStrength } from '../../base/growth/character'
import { Refusal } from '../../base/Refusal'
import { feature } from '../../feature'
import type { Player } from '../../world/Player'
import { needSystem } from '../../world/rules'

const { shenShiEquip } = ItemIndex

type Washed = Message<'VereDiXiLianMagicInfo'>
declare module '../../base/Role' {
  interface Role {
    /** The saved results, by "slot_attribute". */
    washed?: Record<string, Washed>
    /** The last result, until it is saved. */
    washing?: Washed | undefined
  }
}

const keyOf = ({ buwei, magic }: Pick<Washed, 'buwei' | 'magic'>): string => `${buwei}_${magic}`

export default feature({
  prepare({ role }) {
    const all = Object.values(role.washed ?? {})
    const slots = [...new Set(all.map(({ buwei }) => buwei))]
    const infos = slots.map(buwei => ({ buwei, magics: all.filter(washed => washed.buwei === buwei) }))
    return {
      vereDiXiLianInfos: [{ weidu: shenShiEquip, infos, ...(role.washing && { waiting: role.washing }) }],
    }
  },

  *magics(player) {
    for (const { buwei, magic, rate } of Object.values(player.role.washed ?? {})) {
      const piece = findRow('EquipCfg', itemAt(player, shenShiEquip, buwei)?.id ?? '')
      const value = piece && attributesOf(piece).find(([id]) => id === magic)?.[1]
      if (!value) continue
      const before = value.split(',').map(Number)
      const after = washedValue(magic, value, rate).split(',').map(Number)
      yield [magic, after.map((strength, i) => strength - (before[i] ?? 0)).join()]
    }
  },

  requests: {
    [ProtoId.C_929](player, { container, slot: buwei, magic }) {
      needSystem(player, 'so_shenmoxilian')
      const piece = findRow('EquipCfg', itemAt(player, shenShiEquip, buwei)?.id ?? '')
      if (container !== shenShiEquip || !piece || !attributesOf(piece).some(([id]) => id === magic))
        throw new Refusal('e_param')
      const level = player.role.washed?.[keyOf({ buwei, magic })]?.level ?? 0
      const now = findRow('SMXiLianCfg', shenShiEquip, buwei, magic, level)
      if (!now) throw new Refusal('e_param')
      if (!findRow('SMXiLianCfg', shenShiEquip, buwei, magic, level + 1)) throw new Refusal('e_max')
      charge(player, { things: now.needItem })
      player.role.washing = { buwei, magic, ...roll(player, now) }
      return player.role.washing
    },

    [ProtoId.C_930](player, { container, slot: buwei, magic }) {
      const { washing, washed } = player.role
      if (!washing || container !== shenShiEquip || keyOf(washing) !== keyOf({ buwei, magic }))
        throw new Refusal('e_param')
      player.role.washed = { ...washed, [keyOf(washing)]: washing }
      delete player.role.washing
      updateStrength(player)
      return washing
    },
  },
})

/** Rolls a result. All results between the worst and the best have the same chance. */
function roll(player: Player, { weiDu, part, magic, least, magicParsMaxShow, grain }: Row): Rolled {
  const results = Math.round((magicParsMaxShow - least) / grain) + 1
  const result = Math.floor(player.game.settings.random() * results)
  // sums of fractions aren't exact, and the client shows all digits
  const rate = Math.round((least + result * grain) * 1e6) / 1e6
  const reached = table('SMXiLianCfg').findLast(
    row => row.weiDu === weiDu && row.part === part && row.magic === magic && row.from <= rate,
  )
  return { rate, level: reached?.level ?? 0 }
}
type Row = NonNullable<ReturnType<typeof findRow<'SMXiLianCfg'>>>
type Rolled = Pick<Washed, 'rate' | 'level'>
