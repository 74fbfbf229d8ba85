// Who has recharged most in the double festival. Places are paid when it ends.
import { RANKING } from '../../../src/events/double/rules'
import { pageOf, prizeOf } from '../../activities/contests'
import { rewardsOf } from '../../base/activities'
import { earn } from '../../base/goods/draws'
import type { Role } from '../../base/Role'
import { runOf } from '../../base/schedule'
import { feature } from '../../feature'
import type { Game } from '../../Game'

/** In cents. */
const paidIn =
  (game: Game) =>
  ({ draws }: Role): number => {
    const books = draws?.[RANKING]
    return books && books.since === runOf(game, RANKING)?.start ? books.earned : 0
  }

export default feature({
  pages: {
    [RANKING]: {
      panel(player) {
        const { count, list } = pageOf(player, RANKING, paidIn(player.game), String)
        const [cents = '0', place = '0'] = count.split(';')
        // players without a place stand behind the last one
        return { list, count: `${cents};${Number(place) || rewardsOf(RANKING).length + 1}` }
      },
    },
  },
  counted(player, what, by) {
    if (what === 'realYuan' && runOf(player.game, RANKING)) earn(player, RANKING, Math.round(by * 100))
  },
  earned: (player, activity, isOver) =>
    activity === RANKING && isOver ? prizeOf(player, RANKING, paidIn(player.game)) : [],
})
