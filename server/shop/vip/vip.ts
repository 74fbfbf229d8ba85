// Memberships: how one rises, the gifts of each level, and what comes with them.
import { ringsAt } from '../../../content/cultivation/soulRings'
import { due } from '../../../content/story/members'
import { row, table } from '../../../content/tables'
import { ProtoId } from '../../../protocol/ids'
import { COST_MONEY_TYPE } from '../../../src/config/enums'
import { ofJob } from '../../../src/core/ofJob'
import { afterClaim, Gift, type Membership, Track } from '../../../src/shop/vip/rights'
import { TASK_TYPE } from '../../../src/tasks/records/taskConst'
import type { VipRow } from '../../../src/world/tables'
import { giveAll, type Share } from '../../base/goods/bag'
import { sell } from '../../base/goods/price'
import { Refusal } from '../../base/Refusal'
import { levelOn, memberValue, more, setLevelOn, tellCounts } from '../../base/rights'
import { collect } from '../../combat/collecting'
import { feature } from '../../feature'
import { totalsOf } from '../../payment/totals'
import { assign, endTasks } from '../../tasks/records'
import type { Magic } from '../../world/force'
import type { Player } from '../../world/Player'
import { isOpen } from '../../world/rules'

declare module '../../base/Role' {
  interface Role {
    /** What has become of each level's gift, by membership and level. */
    memberGifts?: Record<string, Gift>
  }
}

const SYSTEM = 'so_tequan'

const levelRow = (track: Membership, lv: number): VipRow | undefined =>
  table('VipCfg').find(row => row.type === track && row.lv === lv)

// ---- gifts ----

const giftOf = (player: Player, track: Membership, lv: number): Gift =>
  levelOn(player, track) < lv ? Gift.NOT_REACHED : (player.role.memberGifts?.[`${track}_${lv}`] ?? Gift.WAITS)

const giftsOn = (player: Player, track: Membership): Gift[] =>
  table('VipCfg')
    .filter(({ type }) => type === track)
    .map(({ lv = 0 }) => giftOf(player, track, lv))

/** The state of all gifts of a membership, as its page asks for them. */
function memberGifts(player: Player, type: number) {
  if (type !== Track.VIP && type !== Track.SOUL_RING) throw new Refusal('e_param')
  return { type, vipStatus: giftsOn(player, type) }
}

/** "id,count", or one such pair for each job with "#" between them. */
export function shareOf({ role }: Player, text: string): Share {
  const [id = '', count] = ofJob(text, role.job).split(',')
  return [id, Number(count) || 1]
}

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

/** One after the other. */
function buyPresent(
  player: Player,
  track: Membership,
  { lv = 0, buyItems = [], needGold = 0 }: VipRow,
): void {
  const last = levelRow(track, lv - 1)
  if (last?.buyItems && giftOf(player, track, lv - 1) !== Gift.DONE) throw new Refusal('e_vip_last')
  sell(player, { coins: needGold, kind: COST_MONEY_TYPE.GOLD_ALL }, buyItems)
}

// ---- rising ----

/** Reaches the VIP levels whose tasks are done, one after the other, or that it has paid for; then the next tasks begin. */
export function rise(player: Player): void {
  if (player.isBot || !isOpen(player, SYSTEM)) return
  const { doneTasks = [] } = player.role
  const before = levelOn(player, Track.VIP)
  const yuan = totalsOf(player).all / 100
  const least = more(player, 'vip')
  const isReached = ({ lv = 0, taskIds = [], recharge = Number.POSITIVE_INFINITY }: VipRow) =>
    lv <= least || yuan >= recharge || taskIds.every(id => doneTasks.includes(id))
  let level = before
  for (
    let next = levelRow(Track.VIP, level + 1);
    next && isReached(next);
    next = levelRow(Track.VIP, level + 1)
  )
    level++
  if (level > before) setVip(player, level)
  else assign(player, levelRow(Track.VIP, level + 1)?.taskIds ?? [])
}

/** Puts it on a level. What led to those that it has passed is over, and the next tasks begin. */
export function setVip(player: Player, level: number): void {
  const passed = table('VipCfg').filter(({ type, lv = 0 }) => type === Track.VIP && lv <= level)
  const over = passed.flatMap(({ taskIds = [] }) => taskIds)
  endTasks(player, over)
  setLevelOn(player, Track.VIP, passed.length)
  assign(player, levelRow(Track.VIP, passed.length + 1)?.taskIds ?? [])
}

export default feature({
  prepare: player => ({
    vipBuyStatus: giftsOn(player, Track.VIP),
    hunhuanStatus: giftsOn(player, Track.SOUL_RING),
  }),
  appearance: player => ({ hunHuanLv: levelOn(player, Track.SOUL_RING) }),
  record: player => ({
    vip: levelOn(player, Track.VIP),
    hunHuanLv: levelOn(player, Track.SOUL_RING),
    huangJinVip: levelOn(player, Track.GOLD),
    zuanShiVip: levelOn(player, Track.DIAMOND),
    wanZheVip: levelOn(player, Track.KING),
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
      [Track.VIP]: due.filter(level => level <= role.lv).length,
      [Track.SOUL_RING]: ringsAt(role.lv),
    }
  },

  ready(player) {
    tellCounts(player)
    rise(player)
  },
  newDay: ({ role }) => void delete role.counts,
  grew: rise,
  paid: rise,
  finished(player, task) {
    if (row('TaskCfg', task)?.type === TASK_TYPE.TASK_VIP) rise(player)
  },

  requests: {
    // collecting special things has the same id; without one it asks for the gifts of a membership
    [ProtoId.C_781](player, { track, id }) {
      if (!id) return memberGifts(player, track)
      collect(player, id)
      return undefined
    },
    [ProtoId.C_782](player, { lv, track }) {
      if (track !== Track.VIP && track !== Track.SOUL_RING) throw new Refusal('e_param')
      claim(player, track, lv)
      return { lv }
    },
  },
})
