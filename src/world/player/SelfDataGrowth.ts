import type {
  Level,
  LoginPrepareResponse,
  MoBingSuitInfo,
  OnlineRewardStatus,
  ShenBingInfo,
  ShenBingSuitInfo,
  ShouCangList,
  StrengInfo,
  TongTianTaDataInfo,
  VereDiDataInfo,
  VereDiXiLianInfo,
  WeaponPack,
} from '../../../protocol/codec'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { ArrayUtils } from '../../core/ArrayUtils'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { redPointManager } from '../../needs/redPointManager'
import { SelfDataAttributes } from './SelfDataAttributes'

type GemSlots = LoginPrepareResponse['equipGemInfos']

/** The container of the divine equipment (神魔装备), as `ItemIndex.vereDiEquip`, which belongs to a later room. */
const VEREDI_EQUIP = 24

/** Updates the entry with the same id, or adds a new one. */
function updateEntry<T extends { id: string }>(list: T[], message: T): void {
  const entry = list.find(({ id }) => id === message.id)
  if (entry) Object.assign(entry, message)
  else list.push(message)
}

/** The new list, or the last one if the server has left it out. */
const newOrLast = <T>(list: T[], last: T[]): T[] => (list.length ? list : last)

/**
 * The player's growth and collections. Windows keep references to these lists: so a new level is written into its
 * entry, and only answers of the server replace whole lists.
 */
export class SelfDataGrowth extends SelfDataAttributes {
  // ---- equipment: the level of every slot, by container ----

  /** Strengthening (强化). */
  strenList: StrengInfo[] = []
  /** Enchanting (附魔). */
  jinglianList: StrengInfo[] = []
  /** Awakening (觉醒). */
  juexingList: StrengInfo[] = []
  /** Dominion (主宰). */
  zhuZaiList: StrengInfo[] = []
  /** Tempering (淬炼). */
  cuilianList: StrengInfo[] = []
  /** The levels of tempering of the divine equipment: the same list as in its entry of `cuilianList`. */
  verediJinglianLvs: number[] = Array(10).fill(0)
  /** How many times each piece is still insured. */
  touBaoList: StrengInfo[] = []
  /** The gems in each slot. */
  baoshiList: GemSlots = []
  /** The collected equipment (收藏), by container. */
  collectList: ShouCangList[] = []
  /** The washed attributes of the divine equipment (洗练). */
  shenshiXiLian: VereDiXiLianInfo[] = []

  // ---- weapons and mirrors ----

  /** The divine weapons, indexed by the id of their row in `ShenBingListCfg`; other places are empty. */
  shenbingList: ShenBingInfo[] = []
  /** The sets of divine weapons (神兵). */
  shenBingSuitInfos: ShenBingSuitInfo[] = []
  /** The sets of demonic weapons (魔兵). */
  moBingSuitInfos: MoBingSuitInfo[] = []
  /** The mirrors (神魔宝鉴) and their levels. */
  baoJianInfos: Level[] = []

  // ---- levels ----

  /** The land of gods and demons (神魔). */
  verediInfo: VereDiDataInfo | null = null
  /** Divine power (神力). */
  shenLiLv = 0
  /** The spirit treasure (灵宝). */
  lingBaoLv = 0
  /** The dragon soul (龙魂). */
  longhunstar = 0
  /** The level of each constellation. */
  xingXiuData: number[] = Array(8).fill(0)
  /** The regalia of divine authority (神权), by their position. */
  shenQuanData: { pos: number; level: number }[] = []
  /** Immortal weapons (仙器), by their type. */
  xianQiData: { type: number; level: number }[] = []
  /** The change of fate (逆天改命): the level of each palace. */
  yiJinFaSuiList: Record<number, number> = {}
  /** The tower to heaven (通天塔). */
  tongtiantaInfo: TongTianTaDataInfo | null = null

  // ---- rewards and offers ----

  /** The states of the gifts for each VIP level, from the first level on, as the login message has them. */
  vipBuyStatus: number[] = []
  /** The states of the gifts for each level of the soul ring. */
  hunhuanStatus: number[] = []
  /**
   * The same states, for windows and guides. The feature of the VIP levels copies them from `vipBuyStatus` at the
   * login, and updates both from then on.
   */
  vipStatus: number[] = []
  onlineRewardsInfo: OnlineRewardStatus[] = []
  /** The offers of hidden weapons (暗器) that are only valid for a while. */
  timeLimitAnQiInfos: WeaponPack[] = []
  /** The number of the last gift for the total of recharges (超值豪礼) that was claimed; 0 before the first. */
  chaozhiGiftIndex = 0
  /** How many times the player has exchanged for charms today (灵符兑换). */
  duiHuanCount = 0

  protected initGrowth(message: LoginPrepareResponse): void {
    this.vipBuyStatus = message.vipBuyStatus
    this.hunhuanStatus = message.hunhuanStatus
    this.initYiJinFaSui(message)
    this.xianQiData = message.fairyWeaponInfo.map(({ branch, lv }) => ({ type: branch, level: lv }))
    this.shenQuanData = message.theocracyInfos.map(({ branch, lv }) => ({ pos: branch, level: lv }))
    for (const { branch, lv } of message.xingXiuInfos) ArrayUtils.put(this.xingXiuData, branch, lv)
    this.#initEquipment(message)
    this.#initShenbing(message.shenBingInfos)
    this.shenBingSuitInfos = newOrLast(message.shenBingSuitInfos, this.shenBingSuitInfos)
    this.moBingSuitInfos = newOrLast(message.moBingSuitInfos, this.moBingSuitInfos)
    this.baoJianInfos = newOrLast(message.baoJianInfos, this.baoJianInfos)
    this.timeLimitAnQiInfos = newOrLast(message.timeLimitAnQiInfos, this.timeLimitAnQiInfos)
    this.onlineRewardsInfo = newOrLast(message.onlineRwardStatus, this.onlineRewardsInfo)
    this.tongtiantaInfo = message.tongTianTaDataInfo ?? this.tongtiantaInfo
    const tower = message.gemTowerInfo
    if (!tower) return
    this.critterData.setValue(ATT.net_gemTowerMoneyCount, tower.moneyCount)
    this.critterData.setValue(ATT.net_gemTowerGoldCount, tower.goldCount)
    this.critterData.setValue(ATT.net_gemTowerMaxLvel, tower.maxLevel)
    this.critterData.setValue(ATT.net_gemTowerLevel, tower.level)
  }

  initYiJinFaSui({ changeDestinyList }: Pick<LoginPrepareResponse, 'changeDestinyList'>): void {
    this.yiJinFaSuiList = Object.fromEntries(changeDestinyList.map(({ branch, lv }) => [branch, lv]))
  }

  #initEquipment(message: LoginPrepareResponse): void {
    this.strenList = newOrLast(message.strengInfos, this.strenList)
    this.jinglianList = newOrLast(message.refineInfos, this.jinglianList)
    this.juexingList = newOrLast(message.awakenInfos, this.juexingList)
    this.zhuZaiList = newOrLast(message.zhuZaiInfos, this.zhuZaiList)
    this.cuilianList = newOrLast(message.cuiLianInfos, this.cuilianList)
    const veredi = message.cuiLianInfos.find(({ weidu }) => weidu === VEREDI_EQUIP)
    if (veredi) this.verediJinglianLvs = veredi.lvs
    this.touBaoList = newOrLast(message.touBaoInfos, this.touBaoList)
    this.baoshiList = newOrLast(message.equipGemInfos, this.baoshiList)
    this.collectList = newOrLast(message.shouCangInfos, this.collectList)
    this.shenshiXiLian = newOrLast(message.vereDiXiLianInfos, this.shenshiXiLian)
  }

  #initShenbing(owned: ShenBingInfo[]): void {
    this.shenbingList = []
    for (const { id } of DataManager.getDatas('ShenBingListCfg') ?? [])
      this.shenbingList[Number(id)] = { type: Number(id), star: 0 }
    for (const { type, star } of owned) ArrayUtils.put(this.shenbingList, type, { type, star })
  }

  // ---- mirrors ----

  updateBaoJianInfo(message: Level): void {
    updateEntry(this.baoJianInfos, message)
    redPointManager.checkSMBaoJian()
  }
  getBaoJianAllLv(): number {
    return this.baoJianInfos.reduce((sum, { lv }) => sum + lv, 0)
  }

  // ---- rewards for time online ----

  updateOnlineRewardStatus(message: OnlineRewardStatus): void {
    updateEntry(this.onlineRewardsInfo, message)
    EventUtils.instance.emit(EventType.ONLINE_REWARDS_CHANGE)
  }
  /** Clears the states of all rewards on a new day. */
  cleanRewardStatus(): void {
    this.onlineRewardsInfo.length = 0
    EventUtils.instance.emit(EventType.ONLINE_REWARDS_CHANGE)
  }
  getOnlineRewardStatus(reward: string): number {
    return this.onlineRewardsInfo.find(({ id }) => id === reward)?.status ?? 0
  }
}
