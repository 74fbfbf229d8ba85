// Charms come back many times: draws are earned by recharging, and each costs more than the last.

import { lottery } from '../../content/events/wheels'
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { COST_MONEY_TYPE } from '../../src/config/enums'
import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { type ActivityBooks, needActivity } from '../base/activities'
import { type Books, booksOf, draw, earn, handOut, owe } from '../base/goods/draws'
import { Refusal } from '../base/Refusal'
import { runOf } from '../base/schedule'
import { feature } from '../feature'
import type { Player } from '../world/Player'

const { id, per, costs, odds } = lottery

const left = ({ earned, made }: Books): number => Math.min(costs.length, Math.floor(earned / per)) - made
function need(player: Player, activity: string): void {
  if (activity !== id) throw new Refusal('e_param')
  needActivity(player, id)
}
const books: ActivityBooks = { isDue: player => left(booksOf(player, id)) > 0, panel: () => ({}) }

export default feature({
  pages: { [id]: books },
  counted(player, what, by) {
    if (what === 'realYuan' && runOf(player.game, id)) earn(player, id, by)
  },
  requests: {
    [ProtoId.C_232](player, { id: activity }) {
      handOut(player, id)
      need(player, activity)
      const books = booksOf(player, id)
      return {
        yuan: Math.ceil(per - (books.earned % per)),
        made: books.made,
        left: left(books),
      }
    },
    [ProtoId.C_230](player, { id: activity }) {
      need(player, activity)
      const books = booksOf(player, id)
      const { cost } = row('HefuZhuanpanCfg', books.made + 1) ?? {}
      if (!cost || left(books) <= 0) throw new Refusal('e_draws')
      const prizes = odds.map(([times, odds]) => ({
        id: times,
        things: [[FAKE_ITEM.GOLD_BIND, Math.round(cost * times)] as const],
        odds,
      }))
      const [prize] = draw(player, { id, prizes, price: { coins: cost, kind: COST_MONEY_TYPE.GOLD_ALL } })
      owe(player, id, prize?.things ?? [])
      return { times: String(prize?.id) }
    },
    /** The light stands still. */
    [ProtoId.C_231](player) {
      handOut(player, id)
      return null
    },
  },
})
