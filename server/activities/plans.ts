// Investment plans: bought once, they pay back tier by tier, however long it takes.
import { row, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import type { PlanRow, PlanTierRow } from '../../src/activities/checks/tables'
import type { Price } from '../../src/activities/offers/pay'
import { ACTIVE_IDS, ACTIVE_STATUS } from '../../src/config/enums'
import { mayJoin } from '../base/activities'
import { giveAll, needRoomFor } from '../base/goods/bag'
import { measure } from '../base/measures'
import { Refusal } from '../base/Refusal'
import { activityOf, runOf } from '../base/schedule'
import { feature } from '../feature'
import { isPaidBy, payFor } from '../payment/prices'
import type { Player } from '../world/Player'

declare module '../base/Role' {
  interface Role {
    /** The plans that it has bought: the day on which it did, and what was paid back. */
    plans?: Record<string, { day: number; got: string[] }>
  }
}

const { Active_NotGet, Active_CanGet, Active_HasGet } = ACTIVE_STATUS
const DAY = 86_400_000
const [NOT_BOUGHT, BOUGHT] = [0, 1]

const tiers = [...table('TouziIdCfg'), ...table('SMTouziIdCfg')]
const plans = [...table('TouziAllCfg'), ...table('SMTouziAllCfg')]
const tiersOf = (plan: string): PlanTierRow[] => tiers.filter(({ mainId }) => mainId === plan)
const priceOf = ({ consumeType, consume }: PlanRow): Price => [consumeType, consume]
const inGroup = (group: string): string[] =>
  plans.map(({ id }) => id).filter(id => activityOf(id)?.hdId === group)

const bought = ({ role }: Player, plan: string) => role.plans?.[plan]
const isPaidBack = (player: Player, plan: string): boolean =>
  tiersOf(plan).every(({ towId }) => bought(player, plan)?.got.includes(towId))

/** The day on which one buys is the first. */
function statusOf(player: Player, { mainId, towId, asks: [what, target] }: PlanTierRow): ACTIVE_STATUS {
  const own = bought(player, mainId)
  if (!own) return Active_NotGet
  if (own.got.includes(towId)) return Active_HasGet
  // a day can be an hour longer or shorter
  const reached =
    what === 'days' ? Math.round((player.game.today - own.day) / DAY) + 1 : measure(player, what)
  return reached >= target ? Active_CanGet : Active_NotGet
}

/** It can be bought, once the one before it has paid everything back. */
const isOnSale = (player: Player, { id, after }: PlanRow): boolean =>
  !bought(player, id) && mayJoin(player, id) && (!after || isPaidBack(player, after))
const isOpen = (player: Player, plan: string): boolean => {
  const row = planOf(plan)
  return bought(player, plan) ? !isPaidBack(player, plan) : row !== undefined && isOnSale(player, row)
}
const planOf = (id: string): PlanRow | undefined => row('TouziAllCfg', id) ?? row('SMTouziAllCfg', id)

function needPlan(id: string): PlanRow {
  const plan = planOf(id)
  if (!plan) throw new Refusal('e_param')
  return plan
}

// ---- what is open ----

const openIn = (player: Player, group: string): string[] =>
  inGroup(group).filter(plan => isOpen(player, plan))
const listOf = (player: Player) => ({ list: openIn(player, ACTIVE_IDS.Activity_HHY_tzhd) })
const listOfGods = (player: Player) => ({
  list: openIn(player, ACTIVE_IDS.Activity_SM_tzhd).map(plan => ({
    id: plan,
    until: String(runOf(player.game, plan)?.end ?? 0),
  })),
})
/** What each player was told last. */
const told = new WeakMap<Player, { open: string; due: Set<string> }>()

/** A level may open a plan, or make one pay back. */
function look(player: Player): void {
  if (player.isBot || !player.region) return
  const usual = listOf(player)
  const gods = listOfGods(player)
  const open = JSON.stringify([usual, gods])
  const before = told.get(player)
  const due = tiers.filter(tier => statusOf(player, tier) === Active_CanGet)
  told.set(player, { open, due: new Set(due.map(({ towId }) => towId)) })
  if (before && open !== before.open) {
    player.send(ProtoId.S_210, usual)
    player.send(ProtoId.S_267, gods)
  }
  for (const { mainId, towId } of due)
    if (before && !before.due.has(towId))
      player.send(ProtoId.S_205, { id: mainId, reward: towId, status: Active_CanGet })
}

// ---- buying and claiming ----

function note(player: Player, plan: string): void {
  const { role, game } = player
  role.plans = { ...role.plans, [plan]: { day: game.today, got: [] } }
}
function buy(player: Player, id: string): null {
  const plan = needPlan(id)
  if (bought(player, id)) throw new Refusal('e_bought')
  if (!isOnSale(player, plan)) throw new Refusal('e_offer_over')
  payFor(player, priceOf(plan))
  note(player, id)
  return null
}

function claim(player: Player, plan: string, tierId: string): null {
  const tier = tiersOf(plan).find(({ towId }) => towId === tierId)
  const own = bought(player, plan)
  if (!tier) throw new Refusal('e_param')
  if (!own) throw new Refusal('e_touzi5')
  const status = statusOf(player, tier)
  if (status === Active_HasGet) throw new Refusal('e_got')
  if (status === Active_NotGet) throw new Refusal('e_notget')
  needRoomFor(player, tier.awardMagicPars)
  player.role.plans = { ...player.role.plans, [plan]: { ...own, got: [...own.got, tierId] } }
  giveAll(player, tier.awardMagicPars)
  return null
}

function stateOf(player: Player, plan: string) {
  needPlan(plan)
  return {
    touziStatus: bought(player, plan) ? BOUGHT : NOT_BOUGHT,
    list: tiersOf(plan).map(tier => ({ id: tier.towId, status: statusOf(player, tier) })),
  }
}

export default feature({
  mayInvest: player => openIn(player, ACTIVE_IDS.Activity_SM_tzhd).length > 0,
  ready: look,
  grew: look,
  // maybe from the tower
  arrived: look,
  sells(player, purchase) {
    const plan = planOf(purchase.activity)
    if (!plan || !isPaidBy(priceOf(plan), purchase)) return undefined
    return {
      check() {
        if (!isOnSale(player, plan)) throw new Refusal('e_offer_over')
      },
      isGone: bought(player, plan.id) !== undefined,
      give: () => note(player, plan.id),
    }
  },

  requests: {
    [ProtoId.C_210]: listOf,
    [ProtoId.C_267]: listOfGods,
    [ProtoId.C_282]: player => ({
      list: inGroup(ACTIVE_IDS.Activity_tttjj).filter(plan => bought(player, plan)),
    }),
    [ProtoId.C_207]: (player, { id }) => stateOf(player, id),
    [ProtoId.C_264]: (player, { id }) => stateOf(player, id),
    [ProtoId.C_208]: (player, { plan, tier }) => claim(player, plan, tier),
    [ProtoId.C_265]: (player, { plan, tier }) => claim(player, plan, tier),
    [ProtoId.C_209]: (player, { id }) => buy(player, id),
    [ProtoId.C_266]: (player, { id }) => buy(player, id),
  },
})
