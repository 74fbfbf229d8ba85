// The gifts of the levels: what has become of each, and what the player can do about them.
import { ProtoId } from '../../../protocol/ids'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import type { VipRow } from '../../world/tables'
import { afterClaim, Gift, Track } from './rights'
import { VipManager } from './VipManager'

declare module '../../world/tables' {
  interface HuoBanSkinRow {
    /** The activity that sells it, and the one that sells what raises it. */
    zanzhuidid?: string
    jinhuaid?: string
  }
}

type Claimed = Track.VIP | Track.SOUL_RING

/** By level, from the first on. */
export const giftsOn = (track: Claimed): Gift[] =>
  track === Track.VIP ? statusOfVip() : GameAPI.me.hunhuanStatus
/** The record of the login has them under another name. */
function statusOfVip(): Gift[] {
  const { vipStatus, vipBuyStatus } = GameAPI.me
  return vipStatus.length ? vipStatus : vipBuyStatus
}

function keep(track: Claimed, gifts: Gift[]): void {
  const { me } = GameAPI
  if (track === Track.SOUL_RING) me.hunhuanStatus = gifts
  else {
    me.vipStatus = gifts
    me.vipBuyStatus = [...gifts]
  }
}

/** The gifts of all levels up to this one wait, unless they were claimed. */
export function reach(track: Claimed, level: number): void {
  const gifts = [...giftsOn(track)]
  const reached = Math.min(level, VipManager.getVipMaxLv(track))
  for (let i = 0; i < reached; i++) gifts[i] ||= Gift.WAITS
  keep(track, gifts)
}

export function askGifts(track: Claimed, then?: () => void): void {
  NetAPI.sendMsgCallBack(ProtoId.C_781, { track }, (reply, result) => {
    if (result !== 0 || !reply) return
    if (reply.vipStatus.length) keep(track, reply.vipStatus)
    then?.()
  })
}

/** Claims the gift of a level, or buys the present that comes after it. Nothing changes when the server refuses. */
export function claimGift(track: Claimed, level: number, then: (result: number) => void): void {
  NetAPI.sendMsgCallBack(ProtoId.C_782, { lv: level, track }, (reply, result) => {
    const row = reply && VipManager.getVipData(reply.lv, track)
    if (result === 0 && row) {
      const gifts = [...giftsOn(track)]
      const i = reply.lv - 1
      gifts[i] = afterClaim(row, gifts[i] ?? Gift.NOT_REACHED)
      keep(track, gifts)
    }
    then(result)
  })
}

/** The level whose gift waits, else the next one to reach: its place in the list. */
export function nextGift(track: Claimed): number {
  const gifts = giftsOn(track)
  const waiting = gifts.indexOf(Gift.WAITS)
  return waiting >= 0 || !gifts.length ? waiting : VipManager.levelOn(track)
}

// ---- presents ----

/** Up to this level nobody is reminded of them. */
const EARLY = 3

const lingfu = (): number => GameAPI.me.allGold
export const canPay = ({ needGold = 0 }: VipRow): boolean => needGold <= lingfu()

/** While a pet of the sponsors is for sale, nobody is led to spend what it costs. */
const mayRemind = (): boolean =>
  VipManager.levelOn(Track.VIP) > EARLY &&
  !rows('HuoBanSkinCfg')
    .slice(0, 2)
    .some(({ zanzhuidid }) => zanzhuidid && ActiveManager.instance.getActiveStatus(zanzhuidid) === 1)

/** One after the other. */
export function mayBuy({ lv = 0 }: VipRow): boolean {
  const before = VipManager.getVipData(lv - 1, Track.VIP)
  return !before?.buyItems || giftsOn(Track.VIP)[lv - 2] === Gift.DONE
}

/** The level has something for the player now. */
export function isDue(row: VipRow): boolean {
  const gift = giftsOn(Track.VIP)[(row.lv ?? 0) - 1]
  if (gift === Gift.WAITS) return true
  return gift === Gift.CLAIMED && (row.needGold ?? 0) > 0 && canPay(row) && mayBuy(row) && mayRemind()
}
export const isAnyDue = (): boolean => rows('VipCfg').some(row => row.type === Track.VIP && isDue(row))
