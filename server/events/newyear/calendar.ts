// The calendar of the new year (新春点灯) with a lantern for each day. A player lights it to claim the reward of the day.
// Lanterns of past days can be lit for charms.
import { findRow, table } from '../../../content/tables'
import { ProtoId } from '../../../protocol/ids'
import { ANY_REWARD } from '../../../src/activities/state/anyReward'
import { ACTIVE_STATUS, COST_MONEY_TYPE } from '../../../src/config/enums'
import { calendarDay, SIGN } from '../../../src/events/newyear/rules'
import type { SignRow } from '../../../src/events/newyear/tables'
import { isDone, markDone, recordsOf } from '../../activities/records'
import { needActivity } from '../../base/activities'
import { giveAll, needRoomFor, type Share } from '../../base/goods/bag'
import { charge } from '../../base/goods/price'
import { Refusal } from '../../base/Refusal'
import { runOf } from '../../base/schedule'
import { feature } from '../../feature'
import type { Player } from '../../world/Player'

const { Active_NotGet, Active_CanGet, Active_HasGet } = ACTIVE_STATUS
const rows = table('NewYearSignCfg')
const lanternCount = rows.filter(({ day }) => day).length
/** The value of `costType` for coins. */
const COINS = 1
/** Ms after midnight in which the lantern of the day before can still be lit for free. */
const FREE_AFTER_MIDNIGHT = 10_000

const today = ({ game }: Player): number =>
  calendarDay(runOf(game, SIGN)?.end ?? game.date(), lanternCount, game.date())
/** Whether a lantern is lit. The records have the days of lit lanterns, and the row ids of claimed rewards. */
const isLit = (player: Player, { day = 0 }: SignRow): boolean => isDone(player, SIGN, String(day))
const countLit = (player: Player): number => rows.filter(row => row.day && isLit(player, row)).length

function statusOf(player: Player, sign: SignRow): ACTIVE_STATUS {
  if (isDone(player, SIGN, sign.id)) return Active_HasGet
  const { day, condition = 0 } = sign
  return (day ? isLit(player, sign) : countLit(player) >= condition) ? Active_CanGet : Active_NotGet
}
const isDue = (player: Player): boolean =>
  rows.some(
    sign => statusOf(player, sign) === Active_CanGet || (sign.day === today(player) && !isLit(player, sign)),
  )

function light(player: Player, id: string): void {
  needActivity(player, SIGN)
  const { game } = player
  const sign = findRow('NewYearSignCfg', id)
  const now = today(player)
  if (!sign?.day || sign.day > now) throw new Refusal('e_time')
  if (isLit(player, sign)) throw new Refusal('e_got')
  if (sign.day === now || (sign.day === now - 1 && game.date() - game.today < FREE_AFTER_MIDNIGHT)) {
    markDone(player, SIGN, String(sign.day))
    return
  }
  // the reward of a past day is given at once
  const { costType, cost = 0, rewards } = sign
  needRoomFor(player, rewards)
  charge(player, {
    coins: cost,
    kind: costType === COINS ? COST_MONEY_TYPE.MONEY_ALL : COST_MONEY_TYPE.GOLD_ALL,
  })
  markDone(player, SIGN, String(sign.day), id)
  giveAll(player, rewards)
}

export default feature({
  pages: {
    [SIGN]: {
      isDue,
      panel: player => ({
        count: String(countLit(player)),
        list: [
          ...rows.map(sign => ({ id: sign.id, status: statusOf(player, sign) })),
          { id: ANY_REWARD, status: isDue(player) ? Active_CanGet : Active_NotGet },
        ],
      }),
      claim(player, id) {
        const sign = findRow('NewYearSignCfg', id)
        if (!sign) throw new Refusal('e_param')
        const status = statusOf(player, sign)
        if (status === Active_HasGet) throw new Refusal('e_got')
        if (status === Active_NotGet) throw new Refusal('e_notget')
        needRoomFor(player, sign.rewards)
        markDone(player, SIGN, id)
        giveAll(player, sign.rewards)
      },
    },
  },
  /** Unclaimed rewards of lit lanterns, and at the end also those for the number of lanterns. */
  earned(player, activity, isOver): Share[] {
    if (activity !== SIGN || !recordsOf(player, SIGN).done.length) return []
    const unclaimed = rows.filter(sign => (isOver || sign.day) && statusOf(player, sign) === Active_CanGet)
    markDone(player, SIGN, ...unclaimed.map(({ id }) => id))
    return unclaimed.flatMap(({ rewards }) => rewards)
  },
  requests: {
    /** Lights a lantern. */
    [ProtoId.C_268](player, { id }) {
      light(player, id)
      return null
    },
  },
})
