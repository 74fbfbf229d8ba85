// The ranking by recharges in the double festival. The prizes are mailed when it ends.
import { RANKING } from '../../../src/events/double/rules'
import { rankingPage, rankingPrize } from '../../activities/contests'
import { rewardsOf } from '../../base/activities'
import { earnDraws } from '../../base/goods/draws'
import type { Role } from '../../base/Role'
import { runOf } from '../../base/schedule'
import { feature } from '../../feature'
import type { Game } from '../../Game'

/**
 * The measure of the ranking: the cents that a character has recharged in this run. They are kept like the points of a
 * lottery, but earn no draws.
 */
const centsPaidIn =
  (game: Game) =>
  ({ draws }: Role): number => {
    const books = draws?.[RANKING]
    return books && books.since === runOf(game, RANKING)?.start ? books.earned : 0
  }

export default feature({
  pages: {
    [RANKING]: {
      panel(player) {
        const { count, list } = rankingPage(player, RANKING, centsPaidIn(player.game), String)
        const [cents = '0', place = '0'] = count.split(';')
        // players without a place are shown behind the last one
        return { list, count: `${cents};${Number(place) || rewardsOf(RANKING).length + 1}` }
      },
    },
  },
  counted(player, what, by) {
    if (what === 'realYuan' && runOf(player.game, RANKING)) earnDraws(player, RANKING, Math.round(by * 100))
  },
  earned: (player, activity, isOver) =>
    activity === RANKING && isOver ? rankingPrize(player, RANKING, centsPaidIn(player.game)) : [],
})
