// The rewards for recharging in the new year: for the total (新春累充), and from the god of wealth (财神到), who gives back
// some charms. In the last days recharges no longer count for him, and players can claim their rebate.
import { wealthConstants } from '../../../content/events/newYear'
import { ACTIVE_STATUS } from '../../../src/config/enums'
import { REBATE_PERIOD, REBATE_REWARD, rebateFor, WEALTH } from '../../../src/events/newyear/rules'
import { FAKE_ITEM } from '../../../src/items/things/ItemConst'
import { isDone, markDone } from '../../activities/records'
import { countDeed, rewardStates } from '../../base/activities'
import { giveAll, type Share } from '../../base/goods/bag'
import { Refusal } from '../../base/Refusal'
import { runOf } from '../../base/schedule'
import { feature } from '../../feature'
import type { Game } from '../../Game'
import type { Player } from '../../world/Player'

const { Active_NotGet, Active_CanGet, Active_HasGet } = ACTIVE_STATUS

const isClosed = (game: Game): boolean => game.date() >= (runOf(game, WEALTH)?.end ?? 0) - REBATE_PERIOD
/** The charms that a player gets back. */
const rebateOf = (player: Player): number =>
  rebateFor(wealthConstants.newYearRechargeReturn, Number(rewardStates(player, WEALTH).count))

function statusOf(player: Player): ACTIVE_STATUS {
  if (isDone(player, WEALTH, REBATE_REWARD)) return Active_HasGet
  return isClosed(player.game) && rebateOf(player) > 0 ? Active_CanGet : Active_NotGet
}
function takeRebate(player: Player): Share[] {
  markDone(player, WEALTH, REBATE_REWARD)
  return [[FAKE_ITEM.GOLD_BIND, rebateOf(player)]]
}

export default feature({
  conditions: { feastYuan: 'counted', wealthCents: 'counted' },
  counted(player, what, by) {
    if (what !== 'realYuan') return
    countDeed(player, 'feastYuan', by)
    if (runOf(player.game, WEALTH) && !isClosed(player.game))
      countDeed(player, 'wealthCents', Math.round(by * 100))
  },
  pages: {
    [WEALTH]: {
      panel(player) {
        const { count, list } = rewardStates(player, WEALTH)
        return { count, list: [...list, { id: REBATE_REWARD, status: statusOf(player) }] }
      },
      claim(player, part) {
        if (part !== REBATE_REWARD) throw new Refusal('e_param')
        const status = statusOf(player)
        if (status === Active_HasGet) throw new Refusal('e_got')
        if (status === Active_NotGet) throw new Refusal('e_notget')
        giveAll(player, takeRebate(player))
      },
    },
  },
  earned: (player, activity, isOver) =>
    activity === WEALTH && isOver && statusOf(player) === Active_CanGet ? takeRebate(player) : [],
})
