// Memberships (VIP): how players reach the levels, the gift of each level, and the bonuses.
import { ringsAt } from '../../../content/cultivation/soulRings'
import { levelForVip } from '../../../content/story/members'
import { findRow, table } from '../../../content/tables'
import { ProtoId } from '../../../protocol/ids'
import { COST_MONEY_TYPE } from '../../../src/config/enums'
import { ofJob } from '../../../src/core/ofJob'
import { afterClaim, Gift, type Membership, MembershipType } from '../../../src/shop/vip/rights'
import { TASK_TYPE } from '../../../src/tasks/records/taskConst'
import type { VipRow } from '../../../src/world/tables'
import { giveAll, type Share } from '../../base/goods/bag'
import { sell } from '../../base/goods/price'
import { Refusal } from '../../base/Refusal'
import { bonusOf, membershipLevel, memberValue, setMembershipLevel, tellCounts } from '../../base/rights'
import { collect } from '../../combat/collecting'
import { feature } from '../../feature'
import { totalsOf } from '../../payment/totals'
import { assignTasks, endTasks } from '../../tasks/records'
import type { Magic } from '../../world/force'
import type { Player } from '../../world/Player'
import { isOpen } from '../../world/rules'

declare module '../../base/Role' {
  interface Role {
    /** The state of each level's gift, by membership and level. */
    memberGifts?: Record<string, Gift>
  }
}

const SYSTEM = 'so_tequan'

const levelRow = (track: Membership, lv: number): VipRow | undefined =>
  table('VipCfg').find(row => row.type === track && row.lv === lv)

// ---- gifts ----

const giftOf = (player: Player, track: Membership, lv: number): Gift =>
  membershipLevel(player, track) < lv
    ? Gift.NOT_REACHED
    : (player.role.memberGifts?.[`${track}_${lv}`] ?? Gift.WAITS)

const giftsOn = (player: Player, track: Membership): Gift[] =>
  table('VipCfg')
    .filter(({ type }) => type === track)
    .map(({ lv = 0 }) => giftOf(player, track, lv))

/** The state of all gifts of a membership, as its page asks for them. */
function memberGifts(player: Player, type: number) {
  if (type !== MembershipType.VIP && type !== MembershipType.SOUL_RING) throw new Refusal('e_param')
  return { type, vipStatus: giftsOn(player, type) }
}

/** Parses "id,count", or one such text for each profession, joined by "#". */
export function shareOf({ role }: Player, text: string): Share {
  const [id = '', count] = ofJob(text, role.job).split(',')
  return [id, Number(count) || 1]
}

/** Claims the gift of a level. If that was claimed before, the player buys the level's present instead. */
function claim(player: Player, track: Membership, lv: number): void {
  const level = levelRow(track, lv)
  const before = giftOf(player, track, lv)
  if (!level || before === Gift.NOT_REACHED) throw new Refusal('e_vip')
  if (before === Gift.DONE) throw new Refusal('e_got')
  if (before === Gift.WAITS)
    giveAll(
      player,
      (level.showitems ?? []).map(text => shareOf(player, text)),
    )
  else buyPresent(player, track, level)
  const { role } = player
  role.memberGifts = { ...role.memberGifts, [`${track}_${lv}`]: afterClaim(level, before) }
}

/** Sells the present of a level, if the player has bought that of the level before. */
function buyPresent(
  player: Player,
  track: Membership,
  { lv = 0, buyItems = [], needGold = 0 }: VipRow,
): void {
  const previous = levelRow(track, lv - 1)
  if (previous?.buyItems && giftOf(player, track, lv - 1) !== Gift.DONE) throw new Refusal('e_vip_last')
  sell(player, { coins: needGold, kind: COST_MONEY_TYPE.GOLD_ALL }, buyItems)
}

// ---- rising ----

/**
 * Raises the player to the highest VIP level that he has reached, one after the other, by finished tasks or recharges.
 * Then the tasks for the next level begin.
 */
export function updateVip(player: Player): void {
  if (player.isBot || !isOpen(player, SYSTEM)) return
  const { doneTasks = [] } = player.role
  const before = membershipLevel(player, MembershipType.VIP)
  const yuan = totalsOf(player).all / 100
  // the level that the king's sponsorship includes
  const includedLevel = bonusOf(player, 'vip')
  const isReached = ({ lv = 0, taskIds = [], recharge = Number.POSITIVE_INFINITY }: VipRow) =>
    lv <= includedLevel || yuan >= recharge || taskIds.every(id => doneTasks.includes(id))
  let level = before
  while (true) {
    const next = levelRow(MembershipType.VIP, level + 1)
    if (!next || !isReached(next)) break
    level++
  }
  if (level > before) setVip(player, level)
  else assignTasks(player, levelRow(MembershipType.VIP, level + 1)?.taskIds ?? [])
}

/** Puts the player on a VIP level: ends the tasks of all levels up to it, and begins those of the next one. */
export function setVip(player: Player, level: number): void {
  const passed = table('VipCfg').filter(({ type, lv = 0 }) => type === MembershipType.VIP && lv <= level)
  const finishedTasks = passed.flatMap(({ taskIds = [] }) => taskIds)
  endTasks(player, finishedTasks)
  // levels are counted from 1: this is `level`, or the highest one if there is no such level
  const newLevel = passed.length
  setMembershipLevel(player, MembershipType.VIP, newLevel)
  assignTasks(player, levelRow(MembershipType.VIP, newLevel + 1)?.taskIds ?? [])
}

export default feature({
  prepare: player => ({
    vipBuyStatus: giftsOn(player, MembershipType.VIP),
    hunhuanStatus: giftsOn(player, MembershipType.SOUL_RING),
  }),
  appearance: player => ({ hunHuanLv: membershipLevel(player, MembershipType.SOUL_RING) }),
  record: player => ({
    vip: membershipLevel(player, MembershipType.VIP),
    hunHuanLv: membershipLevel(player, MembershipType.SOUL_RING),
    huangJinVip: membershipLevel(player, MembershipType.GOLD),
    zuanShiVip: membershipLevel(player, MembershipType.DIAMOND),
    wanZheVip: membershipLevel(player, MembershipType.KING),
  }),
  *magics(player): Generator<Magic> {
    const value = (...columns: (keyof VipRow)[]) =>
      columns.reduce((sum, column) => sum + Number(memberValue(player, column)), 0)
    const armour = value('armour', 'ringArmour')
    yield ['hpValue', value('hp', 'ringHp')]
    yield ['publicAttackValue', value('attack', 'ringAttack')]
    yield ['pDefenseValue', armour]
    yield ['mDefenseValue', armour]
  },

  matures({ role }) {
    role.memberships = {
      [MembershipType.VIP]: levelForVip.filter(level => level <= role.lv).length,
      [MembershipType.SOUL_RING]: ringsAt(role.lv),
    }
  },

  ready(player) {
    tellCounts(player)
    updateVip(player)
  },
  newDay: ({ role }) => void delete role.counts,
  grew: updateVip,
  recharged: updateVip,
  finishedTask(player, task) {
    if (findRow('TaskCfg', task)?.type === TASK_TYPE.TASK_VIP) updateVip(player)
  },

  requests: {
    // the request also stands for collecting special items: without an `id` it asks for the gifts of a membership
    [ProtoId.C_781](player, { track, id }) {
      if (!id) return memberGifts(player, track)
      collect(player, id)
      return undefined
    },
    [ProtoId.C_782](player, { lv, track }) {
      if (track !== MembershipType.VIP && track !== MembershipType.SOUL_RING) throw new Refusal('e_param')
      claim(player, track, lv)
      return { lv }
    },
  },
})
