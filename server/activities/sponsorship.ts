// The daily sponsorship (每日赞助): gift bags that can be bought once a day, and rewards for the number of days on which
// the player has recharged.
import { findRow, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import type { DayChargeRow } from '../../src/activities/checks/tables'
import type { Price } from '../../src/activities/offers/pay'
import { ACTIVE_IDS, ACTIVE_STATUS } from '../../src/config/enums'
import { mayJoin } from '../base/activities'
import { giveAll, needRoomFor } from '../base/goods/bag'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import { isPaidBy, payFor } from '../payment/prices'
import { totalsOf } from '../payment/totals'
import type { Player } from '../world/Player'

declare module '../base/Role' {
  interface Role {
    sponsorship?: {
      /** The number of days in this round on which the character has recharged, and the last of them. */
      days: number
      last: number
      /** The ids of the rewards claimed in this round. */
      got: string[]
      /** The ids of the bags bought on one day, and that day. */
      day: number
      bought: string[]
    }
  }
}

const ID = ACTIVE_IDS.Activity_NewMrcz
/** The codes of the actions in C_217. */
const [CLAIM, BUY] = [0, 3]
const { Active_NotGet, Active_CanGet, Active_HasGet } = ACTIVE_STATUS
const bags = table('DayChargeCfg')
const rewards = table('LeiTianChargeCfg')

/**
 * The player's records, brought up to date. On a new day all bags can be bought again. On the day after the last reward
 * was claimed a new round begins; surplus days count for it.
 */
function recordsOf({ role, game: { today } }: Player) {
  const records = role.sponsorship ?? { days: 0, last: 0, got: [], day: today, bought: [] }
  if (records.day === today) return records
  const isOver = records.got.length >= rewards.length
  const surplusDays = records.days - (rewards.at(-1)?.day ?? 0)
  return { ...records, ...(isOver && { days: surplusDays, got: [] }), day: today, bought: [] }
}

const priceOf = ({ condsPars = [] }: DayChargeRow): Price => {
  const [kind = 0, value = 0] = condsPars.flat().map(Number)
  return [kind, value]
}
const isShown = (player: Player, { getshow }: DayChargeRow): boolean =>
  !getshow || recordsOf(player).bought.includes(getshow)

function stateOf(player: Player) {
  if (!mayJoin(player, ID)) return {}
  const { days, got, bought } = recordsOf(player)
  return {
    dayCount: days,
    mrList: bags.map(({ twoID }) => ({
      id: twoID,
      status: bought.includes(twoID) ? Active_HasGet : Active_NotGet,
    })),
    ltList: rewards.map(({ twoID, day }) => {
      const status = days >= day ? Active_CanGet : Active_NotGet
      return { id: twoID, status: got.includes(twoID) ? Active_HasGet : status }
    }),
  }
}

function claim(player: Player, id: string): void {
  const reward = findRow('LeiTianChargeCfg', id)
  if (!reward) throw new Refusal('e_param')
  const records = recordsOf(player)
  if (records.got.includes(id)) throw new Refusal('e_got')
  if (records.days < reward.day) throw new Refusal('e_notget')
  needRoomFor(player, reward.awardMagicPars)
  player.role.sponsorship = { ...records, got: [...records.got, id] }
  giveAll(player, reward.awardMagicPars)
}

function saveBag(player: Player, id: string): void {
  const records = recordsOf(player)
  player.role.sponsorship = { ...records, bought: [...records.bought, id] }
  player.game.announce('counted', player, 'purchases', 1)
}
function buy(player: Player, id: string): void {
  const bag = findRow('DayChargeCfg', id)
  if (!bag) throw new Refusal('e_param')
  if (recordsOf(player).bought.includes(id)) throw new Refusal('e_bought')
  if (!isShown(player, bag)) throw new Refusal('e_notget')
  payFor(player, priceOf(bag), bag.awardMagicPars)
  saveBag(player, id)
}

export default feature({
  recharged(player) {
    const records = recordsOf(player)
    const { today } = player.game
    if (!totalsOf(player).realToday || records.last === today) return
    player.role.sponsorship = { ...records, days: records.days + 1, last: today }
    if (mayJoin(player, ID)) player.send(ProtoId.S_216, stateOf(player))
  },

  sells(player, purchase) {
    const bag = purchase.activity === ID ? findRow('DayChargeCfg', purchase.part) : undefined
    if (!bag || !isPaidBy(priceOf(bag), purchase)) return undefined
    return {
      check() {
        if (!mayJoin(player, ID) || !isShown(player, bag)) throw new Refusal('e_offer_over')
      },
      isGone: recordsOf(player).bought.includes(bag.twoID),
      things: bag.awardMagicPars,
      give: () => saveBag(player, bag.twoID),
    }
  },

  requests: {
    /** Asks for the state of the bags and rewards. */
    [ProtoId.C_216]: stateOf,
    /** Claims a reward or buys a bag. */
    [ProtoId.C_217](player, { action, id }) {
      if (!mayJoin(player, ID)) throw new Refusal('e_offer_over')
      if (action === CLAIM) claim(player, id)
      else if (action === BUY) buy(player, id)
      else throw new Refusal('e_param')
      return null
    },
  },
})
