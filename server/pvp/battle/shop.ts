// What the arena sells for honour.

import { tierAt } from '../../../content/pvp/arenas'
import { row, table } from '../../../content/tables'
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
    /** How often it has bought there, by the goods: today, and ever. */
    arenaShop?: Record<'today' | 'ever', Record<string, number>>
  }
}

const MOST = 9_999

const boughtOf = ({ role }: Player, id: string, everyCount = 0): number =>
  role.arenaShop?.[everyCount ? 'today' : 'ever'][id] ?? 0

export default feature({
  newDay({ role }) {
    if (role.arenaShop) role.arenaShop.today = {}
  },

  requests: {
    [ProtoId.C_141]: player => ({
      list: table('BattleShopCfg').map(({ itemId, everyCount }) => ({
        id: itemId,
        count: boughtOf(player, itemId, everyCount),
      })),
    }),

    [ProtoId.C_143](player, { id, count }) {
      needSystem(player, 'so_dianfengzhanchang')
      const goods = row('BattleShopCfg', id)
      if (!goods || !(Number.isSafeInteger(count) && count >= 1 && count <= MOST))
        throw new Refusal('e_param')
      const { everyCount = 0, lifeMaxCount = 0, limit_show = 0, money, rank } = goods
      if (openDay(player.game) < limit_show || tierAt(single.of(player).step).rank < rank)
        throw new Refusal('e_contest_tier')
      // nor what one can't use yet
      if ((row('ItemCfg', id)?.needLv ?? 0) > player.lv) throw new Refusal('e_level')
      const limit = everyCount || lifeMaxCount
      if (limit && boughtOf(player, id, everyCount) + count > limit)
        throw new Refusal(everyCount ? 'e_shop_today' : 'e_shop_ever')
      const price = { coins: money * count, kind: COST_MONEY_TYPE.RONGYU }
      sell(player, price, [[id, goods.count * count]])
      const counts = (player.role.arenaShop ??= { today: {}, ever: {} })
      for (const all of [counts.today, counts.ever]) all[id] = (all[id] ?? 0) + count
      return { id, count }
    },
  },
})
