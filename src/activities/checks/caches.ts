import type { Message, OpenPlan, TimeLimit, WeaponPack } from '../../../protocol/codec'

/** What the server has told last of events and offers, as it came. `null` is not yet, or none. */
interface Caches {
  /** Investments in gods and demons: plan and end time. */
  smtouziIsShow: readonly OpenPlan[] | null
  /** The battle passes of a new server and of a merged one. */
  cjzlData: Message<'ZhanLingResponse'> | null
  hfzlData: Message<'ZhanLingResponse'> | null
  sevenGodData: Message<'SevenGodResp'> | null
  mrczData: Message<'EveryDayRecharge'> | null
  xunbaoData: Message<'TianMingBaoXiaPanelResp'> | null
  shuangDanFuLiData: Message<'ShuangDanWelfareResp'> | null
  shuangDanFanLiData: Message<'ShuangDanRebateResp'> | null
  /** The trials of the new year: free and paid reward. */
  longNianTask: Message<'NewYearTrial'>[]
  /** Gifts on offer for a short time; each ends at `times` by the client's clock. */
  xianShiJingXi_list: TimeLimit[] | null
  /** Those for which their window has come by itself since the player could have them. */
  shownGifts: readonly string[]
  /** The offer of hidden weapons that is on show. */
  anqiFuLi: WeaponPack | null
}

const nothing = (): Caches => ({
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

export const caches: Caches = nothing()
/** Another player signs in. */
export const forgetCaches = (): void => void Object.assign(caches, nothing())
