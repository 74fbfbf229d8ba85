// The shop of the arenas, which sells goods for honour (荣誉).

import { tierAt } from '../../../content/pvp/arenas'
import { findRow, table } from '../../../content/tables'
import { ProtoId } from '../../../protocol/ids'
import { COST_MONEY_TYPE } from '../../../src/config/enums'
import { sell } from '../../base/goods/price'
import { Refusal } from '../../base/Refusal'
import { feature } from '../../feature'
import { openDay } from '../../world/calendar'
import type { Player } from '../../world/Player'
import { needSystem } from '../../world/rules'
import { single } from './league'

declare module '../../base/Role' {
  interface Role {
    /** How many of each item the character has bought there, today and ever. */
    arenaShop?: Record<'today' | 'ever', Record<string, number>>
  }
}

/** The most pieces of an item that a player can buy at once. */
const MOST = 9_999

/** How many of an item the player has bought: today if it has a daily limit (`everyCount`), or else ever. */
const boughtOf = ({ role }: Player, id: string, everyCount = 0): number =>
  role.arenaShop?.[everyCount ? 'today' : 'ever'][id] ?? 0

export default feature({
  newDay({ role }) {
    if (role.arenaShop) role.arenaShop.today = {}
  },

  requests: {
    /** How many of each item the player has bought. */
    [ProtoId.C_141]: player => ({
      list: table('BattleShopCfg').map(({ itemId, everyCount }) => ({
        id: itemId,
        count: boughtOf(player, itemId, everyCount),
      })),
    }),

    /** Buys an item. */
    [ProtoId.C_143](player, { id, count }) {
      needSystem(player, 'so_dianfengzhanchang')
      const goods = findRow('BattleShopCfg', id)
      if (!goods || !(Number.isSafeInteger(count) && count >= 1 && count <= MOST))
        throw new Refusal('e_param')
      const { everyCount = 0, lifeMaxCount = 0, limit_show = 0, money, rank } = goods
      if (openDay(player.game) < limit_show || tierAt(single.of(player).step).rank < rank)
        throw new Refusal('e_contest_tier')
      // the player couldn't use the item yet
      if ((findRow('ItemCfg', id)?.needLv ?? 0) > player.lv) throw new Refusal('e_level')
      const limit = everyCount || lifeMaxCount
      if (limit && boughtOf(player, id, everyCount) + count > limit)
        throw new Refusal(everyCount ? 'e_shop_today' : 'e_shop_ever')
      const price = { coins: money * count, kind: COST_MONEY_TYPE.RONGYU }
      sell(player, price, [[id, goods.count * count]])
      const counts = (player.role.arenaShop ??= { today: {}, ever: {} })
      counts.today[id] = (counts.today[id] ?? 0) + count
      counts.ever[id] = (counts.ever[id] ?? 0) + count
      return { id, count }
    },
  },
})
