// The wheel of rare things: others with each age of the server. Later on the busiest of each week is rewarded.
import { LUCKY_STAR, rare } from '../../content/events/wheels'
import { ProtoId } from '../../protocol/ids'
import { COST_MONEY_TYPE } from '../../src/config/enums'
import { needActivity } from '../base/activities'
import { draw, owe } from '../base/goods/draws'
import { sendMail } from '../base/goods/mail'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import type { Game } from '../Game'
import { dateOf, noonOf, openDay, startOfWeek } from '../world/calendar'

interface Week {
  start: number
  draws: Record<string, number>
}
declare module '../disk/Store' {
  interface Kept {
    luckyWeek?: Week
  }
}

const SHOWN = 20
const DAY = 86_400_000

/** Ties go to the one who reached the number first. */
const ranked = ({ store }: Game): [role: string, draws: number][] =>
  Object.entries(store.kept.luckyWeek?.draws ?? {}).sort(([, a], [, b]) => b - a)

function closeWeek(game: Game): void {
  const { kept } = game.store
  const start = startOfWeek(noonOf(kept.date ?? dateOf(game.today)))
  // a server that has moved to another time zone goes on with its week, though Monday begins hours apart there
  if (Math.abs((kept.luckyWeek?.start ?? 0) - start) < 2 * DAY) return
  const [first] = ranked(game)
  if (first) sendMail(game, first[0], { title: '转盘榜首', text: 'mail_luckiest', things: [[LUCKY_STAR, 1]] })
  kept.luckyWeek = { start, draws: {} }
}

export default feature({
  everySecond: closeWeek,
  requests: {
    [ProtoId.C_285](player, { id }) {
      if (id !== rare.id) throw new Refusal('e_param')
      needActivity(player, id)
      const { game } = player
      const day = openDay(game)
      const rows = rare.rows.filter(({ group: [first, last] }) => first <= day && day <= last)
      const [{ costGold = 0, costItem = undefined } = {}] = rows
      const price = costGold
        ? { coins: costGold, kind: COST_MONEY_TYPE.GOLD }
        : { things: costItem ? [costItem] : [] }
      const prizes = rows.map(({ id, item, odds, isGrand = false }) => ({
        id,
        things: [item],
        odds,
        isGrand,
      }))
      const [prize] = draw(player, { id, prizes, price })
      owe(player, id, prize?.things ?? [])
      if (day >= rare.rankDay) {
        closeWeek(game)
        const { start, draws } = game.store.kept.luckyWeek ?? { start: startOfWeek(game.today), draws: {} }
        const { [player.id]: before = 0, ...others } = draws
        game.store.kept.luckyWeek = { start, draws: { ...others, [player.id]: before + 1 } }
      }
      return { prize: Number(prize?.id) }
    },
    [ProtoId.C_284]({ game, id: own }) {
      const { roles } = game.store.kept
      const list = ranked(game)
      const place = list.findIndex(([id]) => id === own)
      return {
        ranks: list
          .slice(0, SHOWN)
          .map(([id, count], i) => ({ name: roles[id]?.name ?? '', rank: i + 1, count })),
        rank: place + 1,
        count: list[place]?.[1] ?? 0,
      }
    },
  },
})
