import type { Message, OpenPlan, TimeLimit, WeaponPack } from '../../../protocol/codec'

interface Caches {
  /** The open investments of gods and demons (神魔投资), with their end times. */
  smtouziIsShow: readonly OpenPlan[] | null
  /** The battle pass of a new server (超级战令). */
  cjzlData: Message<'ZhanLingResponse'> | null
  /** The battle pass after a merge (合服战令). */
  hfzlData: Message<'ZhanLingResponse'> | null
  /** The goals of the first seven days (七日成神). */
  sevenGodData: Message<'SevenGodResp'> | null
  /** The daily sponsorship (每日赞助). */
  mrczData: Message<'EveryDayRecharge'> | null
  /** The treasure hunt in the fated box (天命宝匣). */
  xunbaoData: Message<'TianMingBaoXiaPanelResp'> | null
  /** The welfare of the double festival (双旦福利). */
  shuangDanFuLiData: Message<'ShuangDanWelfareResp'> | null
  /** The rebate of the double festival (双旦返利). */
  shuangDanFanLiData: Message<'ShuangDanRebateResp'> | null
  /** The trials of the new year, with the states of their free and their paid reward. */
  longNianTask: Message<'NewYearTrial'>[]
  /** The surprise offers; each ends at `times` by the client's clock, in ms. */
  xianShiJingXi_list: TimeLimit[] | null
  /** The ids of the offers for which the window has already opened by itself. */
  shownGifts: readonly string[]
  /** The current offer of hidden weapons. */
  anqiFuLi: WeaponPack | null
}

const emptyCaches = (): Caches => ({
  smtouziIsShow: null,
  cjzlData: null,
  hfzlData: null,
  sevenGodData: null,
  mrczData: null,
  xunbaoData: null,
  shuangDanFuLiData: null,
  shuangDanFanLiData: null,
  longNianTask: [],
  xianShiJingXi_list: null,
  shownGifts: [],
  anqiFuLi: null,
})

/** The latest messages of the server about activities and offers. `null` if there was none yet, or if it is over. */
export const caches: Caches = emptyCaches()
/** Resets everything before another player signs in. */
export const forgetCaches = (): void => void Object.assign(caches, emptyCaches())
