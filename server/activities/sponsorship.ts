// The sponsorship of the day: bags that come anew at midnight, and rewards for the number of days on which one has paid.
import { row, table } from '../../content/tables'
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
      /** On how many days it has paid in this round, and the last of them. */
      days: number
      last: number
      /** The rewards that it has had for that. */
      got: string[]
      /** The bags that it has bought on that day. */
      day: number
      bought: string[]
    }
  }
}

const ID = ACTIVE_IDS.Activity_NewMrcz
const [CLAIM, BUY] = [0, 3]
const { Active_NotGet, Active_CanGet, Active_HasGet } = ACTIVE_STATUS
const bags = table('DayChargeCfg')
const rewards = table('LeiTianChargeCfg')

/** A new day has its own bags; and a new round begins on the day after the last reward was had, with the days beyond it. */
function standingOf({ role, game: { today } }: Player) {
  const standing = role.sponsorship ?? { days: 0, last: 0, got: [], day: today, bought: [] }
  if (standing.day === today) return standing
  const isOver = standing.got.length >= rewards.length
  const beyond = standing.days - (rewards.at(-1)?.day ?? 0)
  return { ...standing, ...(isOver && { days: beyond, got: [] }), day: today, bought: [] }
}

const priceOf = ({ condsPars = [] }: DayChargeRow): Price => {
  const [kind = 0, value = 0] = condsPars.flat().map(Number)
  return [kind, value]
}
const isShown = (player: Player, { getshow }: DayChargeRow): boolean =>
  !getshow || standingOf(player).bought.includes(getshow)

function reportOf(player: Player) {
  if (!mayJoin(player, ID)) return {}
  const { days, got, bought } = standingOf(player)
  return {
    dayCount: days,
    mrList: bags.map(({ twoID }) => ({
      id: twoID,
      status: bought.includes(twoID) ? Active_HasGet : Active_NotGet,
    })),
    ltList: rewards.map(({ twoID, day }) => ({
      id: twoID,
      status: got.includes(twoID) ? Active_HasGet : days >= day ? Active_CanGet : Active_NotGet,
    })),
  }
}

function claim(player: Player, id: string): void {
  const reward = row('LeiTianChargeCfg', id)
  if (!reward) throw new Refusal('e_param')
  const standing = standingOf(player)
  if (standing.got.includes(id)) throw new Refusal('e_got')
  if (standing.days < reward.day) throw new Refusal('e_notget')
  needRoomFor(player, reward.awardMagicPars)
  player.role.sponsorship = { ...standing, got: [...standing.got, id] }
  giveAll(player, reward.awardMagicPars)
}

function note(player: Player, id: string): void {
  const standing = standingOf(player)
  player.role.sponsorship = { ...standing, bought: [...standing.bought, id] }
  player.game.announce('counted', player, 'purchases', 1)
}
function buy(player: Player, id: string): void {
  const bag = row('DayChargeCfg', id)
  if (!bag) throw new Refusal('e_param')
  if (standingOf(player).bought.includes(id)) throw new Refusal('e_bought')
  if (!isShown(player, bag)) throw new Refusal('e_notget')
  payFor(player, priceOf(bag), bag.awardMagicPars)
  note(player, id)
}

export default feature({
  paid(player) {
    const standing = standingOf(player)
    const { today } = player.game
    if (!totalsOf(player).realToday || standing.last === today) return
    player.role.sponsorship = { ...standing, days: standing.days + 1, last: today }
    if (mayJoin(player, ID)) player.send(ProtoId.S_216, reportOf(player))
  },

  sells(player, purchase) {
    const bag = purchase.activity === ID ? row('DayChargeCfg', purchase.part) : undefined
    if (!bag || !isPaidBy(priceOf(bag), purchase)) return undefined
    return {
      check() {
        if (!mayJoin(player, ID) || !isShown(player, bag)) throw new Refusal('e_offer_over')
      },
      isGone: standingOf(player).bought.includes(bag.twoID),
      things: bag.awardMagicPars,
      give: () => note(player, bag.twoID),
    }
  },

  requests: {
    [ProtoId.C_216]: reportOf,
    [ProtoId.C_217](player, { action, id }) {
      if (!mayJoin(player, ID)) throw new Refusal('e_offer_over')
      if (action === CLAIM) claim(player, id)
      else if (action === BUY) buy(player, id)
      else throw new Refusal('e_param')
      return null
    },
  },
})
