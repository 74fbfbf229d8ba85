// The holy beasts (圣兽), raised star by star with points from taming beads, and the bonuses of their gear.
import { findRow, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { COST_MONEY_TYPE } from '../../src/config/enums'
import { beadsOf, holyBeast, TRIPLE } from '../../src/cultivation/holybeast/track'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { charge } from '../base/goods/price'
import { changeAndTell } from '../base/growth/attributes'
import { magicsOfRow } from '../base/growth/climb'
import { ladder } from '../base/growth/ladder'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import { levelsOf } from '../items/sets'
import { needSystem } from '../world/rules'

declare module '../base/Role' {
  interface Role {
    /** Stars of the holy beasts. */
    holyBeast?: number
    /** Taming points, which come from beads. */
    taming?: number
  }
}

export default feature({
  parts: [ladder({ track: holyBeast, field: 'holyBeast', points: 'taming' })],

  *magics(player) {
    const worn = levelsOf(player).get(ItemIndex.shengshou)
    if (!worn) return
    for (const suit of table('ShengShouSuitCfg')) {
      const lowestTier = Math.min(...suit.position.map(slot => worn.get(Number(slot)) ?? 0))
      if (lowestTier === suit.lv) yield* magicsOfRow(suit)
    }
  },

  fits({ role }, { otherIndex, putSpace }) {
    if (otherIndex !== ItemIndex.shengshou) return undefined
    if ((role.holyBeast ?? 0) < (findRow('ShengShouOpenCfg', putSpace)?.star ?? 0))
      throw new Refusal('e_beast_low')
    return undefined
  },

  requests: {
    // uses beads, which give three times as many points if the player also pays charms
    [ProtoId.C_902](player, { isPaid, count, id }) {
      needSystem(player, holyBeast.system)
      const bead = beadsOf(String(findRow('ConstCfg', 'shengshouExpConsume')?.value ?? '')).get(id)
      if (!bead || !(count >= 1)) throw new Refusal('e_param')
      charge(player, {
        coins: isPaid ? bead.price * count : 0,
        kind: COST_MONEY_TYPE.GOLD_ALL,
        things: [[id, count]],
      })
      const { role } = player
      const points = bead.points * count * (isPaid ? TRIPLE : 1)
      changeAndTell(player, () => (role.taming = (role.taming ?? 0) + points))
      return null
    },
  },
})
