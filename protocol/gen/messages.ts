// Generated from game.proto by generate.ts.

export interface IdMsg {
  /**
   * One bare string whose meaning is not in the type. Dozens of ids in Requests and Replies use
   * this shape, so the id under which a message travels decides how to read the value.
   */
  strValue: string
}

/**
 * The number counterpart of IdMsg. The two are not interchangeable: an id that arrives as a string
 * has to be converted before it fits intValue.
 */
export interface IntIdMsg {
  intValue: number
}

/**
 * Sets the naming pattern for most of the numbered shapes: the first value has no suffix and the
 * second ends in 2. The pair 5 and 9 is written { intValue: 5, intValue2: 9 }, and there is no
 * intValue1 here.
 */
export interface Int2IdMsg {
  intValue: number
  intValue2: number
}

export interface Int3IdMsg {
  intValue: number
  intValue2: number
  intValue3: number
}

/**
 * Numbering starts at intValue1 here, unlike Int2IdMsg and Int3IdMsg, where the first value is
 * plain intValue. Moving a message from three numbers to four therefore renames its first field as
 * well as adding one. Int6StrMsg follows the same scheme as this type.
 */
export interface Int4IdMsg {
  intValue1: number
  intValue2: number
  intValue3: number
  intValue4: number
}

/**
 * The workhorse pair for lists, seen in rewards, shop rows, attributes and pets. Both fields are
 * required, so a sender that needs just one of them must still supply the other.
 */
export interface IntStrMsg {
  intValue: number
  strValue: string
}

export interface Int2StrMsg {
  intValue: number
  intValue2: number
  strValue: string
}

export interface Int3StrMsg {
  intValue: number
  intValue2: number
  intValue3: number
  strValue: string
}

/**
 * One number and two strings. The strings have the same type, so swapping strValue and strValue2
 * compiles without complaint; the order is a convention between the two ends.
 */
export interface IntStr2Msg {
  intValue: number
  strValue: string
  strValue2: string
}

/**
 * Record<never, never> maps over no keys and so resolves to {}. Reading a named field from it does
 * not compile, yet any value except null and undefined can be assigned to it. The messages here
 * that declare no fields are all written in this form, so the compiler gives no help with their
 * contents.
 */
export type IntStr3Msg = Record<never, never>

export interface Int2Str2Msg {
  intValue: number
  intValue2: number
  strValue: string
  strValue2: string
}

/**
 * Three numbers followed by three strings. It serves as a row type in LoginCheckRes.list,
 * LoginPrepareResponse.titleList and WenDingSettlePanelResponse.dataMsg, and it is also sent alone
 * as reply 530. A change to it reaches all four places.
 */
export interface Int3Str3Msg {
  intValue: number
  intValue2: number
  intValue3: number
  strValue: string
  strValue2: string
  strValue3: string
}

export interface Str2Msg {
  strValue: string
  strValue2: string
}

export interface Str3Msg {
  strValue: string
  strValue2: string
  strValue3: string
}

/**
 * The numbers are wrapped, not bare: 3 and 4 are sent as { list: [{ intValue: 3 }, { intValue: 4
 * }] }. RepeatedStrMsg below holds plain strings, so code written for one list does not work on
 * the other.
 */
export interface RepeatedIntIdMsg {
  list: IntIdMsg[]
}

export interface RepeatedStrMsg {
  list: string[]
}

/**
 * A numeric code plus string parameters, so numbers used as parameters have to be turned into text
 * first. Replies 9 and 401 both carry it, which means a handler for only one of those ids sees
 * only part of the errors.
 */
export interface ErrorMsg {
  errorNum: number
  param: string[]
}

/**
 * Requests 1, 11 and 40 share this shape, so a change affects all three. serverId and pid are
 * strings while svrIndex is a number, and no field is optional: a client without a value still has
 * to fill the field in.
 */
export interface LoginCheckReq {
  accountId: string
  token: string
  serverId: string
  pid: string
  via: string
  os: string
  svrIndex: number
  ver: string
}

/**
 * Answers under reply id 1. It is easily confused with LoginCheckResponse, an unrelated shape sent
 * as reply 4; an import of the wrong one shows up only when a field is read.
 */
export interface LoginCheckRes {
  serverCurTime: number
  openServerTime: number
  /**
   * A real boolean. Other flags in these messages, such as EquipGemInfo.isOpen and
   * ItemBuilder.isBinded, are numbers, so a comparison with 1 that works for those does not
   * compile here.
   */
  isOpen: boolean
  openDay: number
  list: Int3Str3Msg[]
}

/**
 * A flat record sent as reply 2: its fields are all strings or numbers, with no nested message and
 * nothing nullable. Lists and nested data come separately in LoginPrepareResponse, reply 3, and
 * LoginCheckResponse, reply 4, so a full login state has to be put together from several replies.
 */
export interface LoginInitResponse {
  id: string
  name: string
  serverId: string
  mapId: string
  mapUuid: string
  currentX: number
  currentY: number
  lv: number
  vocation: number
  sex: number
  group: string
  pkCombat: number
  attackMode: number
  gm: number
  chengMing: number
  transformResId: number
  death: number
  teamId: string
  familyId: string
  familyName: string
  familyRank: number
  familyContribute: number
  usedWeaponId: string
  usedClothId: string
  /**
   * The balances from money to honour are strings, while the recharge totals below are numbers.
   * Using + on two balances joins text: "100" + "50" gives "10050", not 150. Convert before doing
   * arithmetic or sorting, and note that Number loses exactness above 9007199254740991, where
   * BigInt does not.
   */
  money: string
  bindMoney: string
  gold: string
  bindGold: string
  glory: string
  honour: string
  realRechargeMoney: number
  rechargeMoney: number
  totalRechargeMoney: number
  redPacketGold: number
  todayRechargeMoney: number
  todayRealRechargeMoney: number
  currentExp: number
  expPool: number
  zhuanShengLv: number
  zhuanShengStar: number
  /**
   * Spelled with a small l, whereas EyePlayer has fengHaoLv. Copying fields by name from one type
   * to the other skips this value, so it needs an explicit mapping.
   */
  fengHaolv: number
  vereDiLevel: number
  vip: number
  hunHuanLv: number
  dayVipAward: number
  huangJinVip: number
  zuanShiVip: number
  wanZheVip: number
  /**
   * The suffix is lower case here too, unlike hunHuanLv or longHunLv. Property names are case
   * sensitive, so yuanShenLv does not exist on this type.
   */
  yuanShenlv: number
  yuanShenUseItems: string
  tianGuanFloor: number
  battleShieldStar: number
  jadeStar: number
  longHunLv: number
  xuanBingStar: number
  xuanBingUseItems: string
  hongBaoHuiShouStatus: number
  hongBaoHuiShouTime: number
  totalHuoYueDu: number
  juBaoTime: number
  juBaoTodayCount: number
  localReliveItemCount: number
  longMianLv: number
  guaJiTime: number
  guaJiDay: number
  guaJiTimeReceive: number
  guaJiExperienced: number
  guaJiTimeFailureDay: number
  /**
   * A number despite its yes-or-no name, as with wuShengOpen and shengShouOpen below. Test it
   * against a number; a strict comparison with true does not compile.
   */
  hasGuaJiShouYi: number
  donateCount: number
  starExp: number
  xingXiuCount: number
  xiuLianLevel: number
  lingQi: number
  neiGongLevel: number
  zuJiLevel: number
  zuJiHuanHuaRank: number
  fuLiBossEnterCount: number
  fuLiBossAssistCount: number
  sheHunExp: number
  familyDonateScore: number
  campFireCount: number
  shengShouStar: number
  shengShouXunShouCount: number
  experienceGear: number
  experienceTime: number
  wuShengOpen: number
  shengShouOpen: number
  autoRecycleSetting: number
  vereDiShenShiOpen: number
  baoJianFreeTime: number
  baoJianCount: number
  baFuLv: number
  zanZhuDiscountTime: number
  zanZhuLuckyStatus: number
  qiLingZhiXinLevel: number
  backpackExpand: number
  warehouseExpand: number
  titleSlot: number
  /**
   * A number, as in PetPanelResponse.usePetId, while EyePet.id and EyePet.templateId are strings.
   * Comparing this value with either of them needs a conversion first.
   */
  usePetId: number
  usedSkinId: string
  superGiftIndex: number
  duiHuanCount: number
  gongShaFamilyId: string
  createTime: number
  openServerTime: number
  birthOpenServerTime: number
  heFuTime: number
  heFuCount: number
  kuaFuStatus: number
  /**
   * address, port and token together form the same trio that InterServiceLoginPrepareResp carries
   * in reply 631. Code that opens a connection from one can take its input from the other, because
   * the names and types match.
   */
  address: string
  port: number
  token: string
}

/**
 * Sent as reply 3 and made up entirely of lists and nested messages. The six single nested
 * messages may be null and need a check before use. The lists are not nullable, so having no
 * entries is expressed as an empty array and looping over one needs no guard.
 */
export interface LoginPrepareResponse {
  playerAttribute: PlayerAttribute | null
  skillList: SkillBuilder[]
  buffers: BufferBuilder[]
  quickBarList: Int2StrMsg[]
  /**
   * Finished tasks are bare id strings, while accepted ones in the next field are full Accepttask
   * objects with status and progress. Looking a task up takes includes(id) here, but a search on
   * the id field there.
   */
  finishTaskList: string[]
  acceptTaskList: Accepttask[]
  vereDiTaskInfos: Int2IdMsg[]
  /**
   * Rows here have three numbers and three strings, while EyePlayer.titleList uses Int2StrMsg
   * rows. The two fields share a name but not a layout, so one cannot be assigned to the other.
   */
  titleList: Int3Str3Msg[]
  fashions: IntStr2Msg[]
  partner: EyePartner | null
  petList: IntStrMsg[]
  /**
   * LieMingBuilder declares no fields, so typed code can learn one thing from this value: whether
   * it is null. The same holds for juBaoData below.
   */
  lieMingBuilder: LieMingBuilder | null
  vipBuyStatus: number[]
  hunhuanStatus: number[]
  menPiaos: number[]
  changeDestinyList: Int2IdMsg[]
  fairyWeaponInfo: Int2IdMsg[]
  theocracyInfos: Int2IdMsg[]
  xingXiuInfos: Int2IdMsg[]
  recycleList: string[]
  serverRecycles: IntStr2Msg[]
  /**
   * This list and the five after it, through touBaoInfos, share the StrengInfo element type.
   * Nothing inside an element says which list it came from, so keep the field name with the data
   * if the lists are merged or passed to common code.
   */
  strengInfos: StrengInfo[]
  refineInfos: StrengInfo[]
  awakenInfos: StrengInfo[]
  zhuZaiInfos: StrengInfo[]
  cuiLianInfos: StrengInfo[]
  touBaoInfos: StrengInfo[]
  shouCangInfos: ShouCangList[]
  shenBingInfos: ShenBingInfo[]
  juBaoData: JuBaoResponse | null
  /**
   * The name equipGemInfos repeats on three levels. Here it holds EquipGemList entries, inside
   * each of those it holds EquipGemInfos, and inside those EquipGemInfo. Reaching one item id
   * reads equipGemInfos[i].equipGemInfos[j].equipGemInfos[k].itemId, so count the levels when
   * looping.
   */
  equipGemInfos: EquipGemList[]
  /**
   * The element types of this field and of moBingSuitInfos have identical members. TypeScript
   * compares by structure, so assigning one list to the other compiles; keeping them apart is up
   * to the caller.
   */
  shenBingSuitInfos: ShenBingSuitInfo[]
  moBingSuitInfos: MoBingSuitInfo[]
  baoJianInfos: IntStrMsg[]
  timeLimitAnQiInfos: IntStr2Msg[]
  gemTowerInfo: GemTowerInfo | null
  tongTianTaDataInfo: TongTianTaDataInfo | null
  onlineRwardStatus: IntStrMsg[]
  tuJianInfos: Int2StrMsg[]
  typeTwoList: IntStrMsg[]
  useItemTimes: Int2StrMsg[]
  vereDiXiLianInfos: VereDiXiLianInfo[]
}

/**
 * The outer level of the gem data: entries are grouped first by weiDu, then by buWei in
 * EquipGemInfos, then by hole in EquipGemInfo. All three numbers are needed to point at one gem
 * position.
 */
export interface EquipGemList {
  weiDu: number
  equipGemInfos: EquipGemInfos[]
}

/**
 * Two blocks of six fields mirror each other, one prefixed wing and one faBao: star, type, huanHua
 * type and id, skins and fetters. A field added to one block may need its twin in the other for
 * code that treats both alike.
 */
export interface LoginCheckResponse {
  wingStar: number
  wingType: number
  wingHuanHuaType: number
  wingHuanHuaId: number
  /**
   * Bare numbers, whereas wingFetters just below holds Int3IdMsg triples. An includes(id) test
   * works on this list but not on that one.
   */
  wingSkins: number[]
  wingFetters: Int3IdMsg[]
  faBaoStar: number
  faBaoType: number
  faBaoHuanHuaType: number
  faBaoHuanHuaId: number
  faBaoSkins: number[]
  faBaoFetters: Int3IdMsg[]
  /**
   * Null is a legal value, so read vereDiLevel and its neighbours only after a check. EyePlayer
   * and LoginInitResponse also carry a vereDiLevel of their own, as a plain number.
   */
  vereDiDataInfo: VereDiDataInfo | null
  shenLiLevel: number
  lingBaoLevel: number
  /**
   * Written with a small s, unlike wingStar and faBaoStar above, so a key built from a prefix plus
   * "Star" does not find it.
   */
  guangHuanstar: number
  guangHuanHuanHuaId: number
}

/**
 * Shared by replies 11, 455 and 632, so the id is the one thing that tells those cases apart.
 * mapUuid and mapId are both strings, and exchanging them by mistake is not caught by the
 * compiler.
 */
export interface SwitchMapResp {
  mapUuid: string
  mapId: string
  x: number
  y: number
  dir: number
}

export type NoticeClientScript = Record<never, never>

/**
 * First of a run of Init messages, replies 15 to 20, that all name their array chrList while the
 * element type changes. An array alone does not reveal its kind; pick the element type from the
 * reply id before handing it on.
 */
export interface InitEyePlayer {
  chrList: EyePlayer[]
}

export interface InitEyeMonster {
  chrList: EyeMonster[]
}

/**
 * Drop items are also listed under chrList, yet their place is in x and y. EyePlayer, EyeMonster
 * and EyePet use currentX and currentY instead, so common positioning code needs a small adapter.
 */
export interface InitDropItemsResp {
  chrList: DropItemBuilder[]
}

export interface InitEyePartner {
  chrList: EyePartner[]
}

export interface InitEyeTrap {
  chrList: EyeTrap[]
}

export interface InitEyePet {
  chrList: EyePet[]
}

export type NoticeAddExp = Record<never, never>

export type CommonSettingUpdate = Record<never, never>

/**
 * The list holds IdMsg objects, not strings, so entries are read as list[i].strValue. Request 25
 * is a single IdMsg and reply 25 has this shape.
 */
export interface NPCFunctionInfoResp {
  id: string
  list: IdMsg[]
}

/**
 * Travels both ways: the client sends it as request 31 and the server as reply 35. The ids differ
 * by direction, so an answer must not be looked for under 31, which has no entry in Replies.
 */
export interface GuajiSetting {
  map: string
  items: IntStrMsg[]
  huishous: IntStrMsg[]
}

export interface GuajiShouyi {
  guajiTime: number
  killMonsterNum: number
  deathNum: number
  shouyi: IntStrMsg[]
}

/**
 * Sent as request 34 and received as reply 36. Two levels use the name itemList: the outer one
 * holds PickItem entries, and the one inside each of those holds IntStr2Msg rows.
 */
export interface PickList {
  itemList: PickItem[]
}

/**
 * Reply 37, while request 37 is a Str2Msg. eyePlayer can be null even though addList is an array
 * in any case, so having items does not prove that there is a player to show them with.
 */
export interface ViewPlayerInfo {
  eyePlayer: EyePlayer | null
  addList: ItemBuilder[]
}

export type OpenHuodongPanelResp = Record<never, never>

export interface HuodongOpenOrCloseResp {
  list: HuoDongOpenorClose[]
}

export type OpenBossPanelResp = Record<never, never>

export type MapBossResp = Record<never, never>

export type GongShaMapPanelResp = Record<never, never>

/**
 * Used by replies 108 and 191. Both count and the length of list can be read, and the type does
 * not promise that they agree, so loop on list.length and not on count.
 */
export interface GongshaMsgPanelResp {
  familyName: string
  count: number
  list: EyePlayer[]
}

export type DaobaozeiResp = Record<never, never>

export type GetKillingBossResp = Record<never, never>

export type RechargeBossResponse = Record<never, never>

export type TianguanSuccess = Record<never, never>

/**
 * Rows here have two numbers and a string; Items, further down, has one number and a string under
 * the same field name. An Items2 value also fits where Items is expected, in which case the second
 * number is silently ignored.
 */
export interface Items2 {
  items: Int2StrMsg[]
}

export type FirePointResp = Record<never, never>

export type FirePanelResp = Record<never, never>

export type SixTowerList = Record<never, never>

export type SixTowerPanelResp = Record<never, never>

export type BoxPanelResp = Record<never, never>

export type ShengLingMapResp = Record<never, never>

export type LingtuMsgPanel = Record<never, never>

export type LingtuMsgMap = Record<never, never>

export type ChangeList = Record<never, never>

export type DuoQiZhanMsgMap = Record<never, never>

export type DuoQiZhanRankMsgMap = Record<never, never>

export interface Items {
  items: IntStrMsg[]
}

export interface MyLeagueResp {
  list: Str3Msg[]
}

/**
 * Reply 140. It overlaps with KuaFuWenDingPanelResponse in status, btnStatus, matchTime, score,
 * pkCount, rewardStatus and eyePlayer, so common panel code can work on those seven fields.
 * eyePlayer may be null in both.
 */
export interface KuaFuPkPanelResponse {
  activityId: string
  rank: number
  level: number
  star: number
  score: number
  pkCount: number
  status: number
  btnStatus: number
  matchTime: number
  rewardStatus: Int3IdMsg[]
  zsPaiming: number
  eyePlayer: EyePlayer | null
}

export interface KuaFuPkShopPanelResponse {
  list: IntStrMsg[]
}

/**
 * Has result and items but no dataMsg. ZhuWangPkSettlePanelResponse, whose name differs by a few
 * letters, adds that list; a value of that type can stand in for this one, but not the reverse.
 */
export interface WangZhePkSettleResponse {
  result: number
  items: IntStrMsg[]
}

/**
 * Replies 146, 150 and 151 all deliver this shape. rank, score and lifeCount are single values
 * while dataMsg is a list of rows, so a handler updates both kinds of data from one message. The
 * id tells the three uses apart.
 */
export interface ZhuWangPkRankPanelResponse {
  time: number
  rank: number
  score: number
  redScore: number
  blueScore: number
  lifeCount: number
  dataMsg: Int6StrMsg[]
}

export interface ZhuWangPkSettlePanelResponse {
  result: number
  dataMsg: Int6StrMsg[]
  items: IntStrMsg[]
}

/**
 * list and dataMsg are separate arrays with different element types, and the type does not tie
 * their lengths or order together. Code that pairs list[i] with dataMsg[i] should check that both
 * entries exist.
 */
export interface KuaFuPkRankPanelResponse {
  list: EyePlayer[]
  dataMsg: Int6StrMsg[]
  paiMing: number
  rank: number
  level: number
  star: number
}

export type KuaFuCopyRoomResponse = Record<never, never>

export type KuaFuCopyRoom = Record<never, never>

export type GemTowerBossPanelResponse = Record<never, never>

export type GemTowerZhuanPanInfo = Record<never, never>

export interface WorldBossPanelResponse {
  damageList: IntStrMsg[]
  rank: number
  damage: number
  time: number
}

/**
 * Reply 171. Its rows cover a span of ranks, from minRank to maxRank, and hold their own itemList,
 * so finding a reward means searching for the row whose span holds the rank, not indexing list by
 * rank.
 */
export interface WorldBossRankRewardPanel {
  list: RankReward[]
}

export interface RankReward {
  minRank: number
  maxRank: number
  itemList: IntStrMsg[]
}

export type FuLiBossInfoResponse = Record<never, never>

export type FuLiBossTopList = Record<never, never>

export type FuLiBossDamageList = Record<never, never>

export type GemBackRoomTrackResponse = Record<never, never>

export type KuaFuMiJingPanelInfo = Record<never, never>

/**
 * Arrives two ways: nested and nullable in LoginPrepareResponse, and alone as reply 185. status
 * and state are two separate numbers with similar names, so check which one a piece of code means
 * before changing it.
 */
export interface TongTianTaDataInfo {
  layers: number
  status: number
  rewards: Int2IdMsg[]
  state: number
}

export type KuafuBossTestResp = Record<never, never>

export interface OpenActivityPanelResponse {
  id: string
  /**
   * A string here, while CRActivity.count in the list just below is a number. Comparing or adding
   * the two needs a conversion first.
   */
  count: string
  list: CRActivity[]
  time: number
}

/**
 * Reply 203 maps ids to lists in array form: each RewardIds entry pairs one id with its strings. A
 * lookup has to scan for the id, and the type does not rule out the same id appearing twice.
 */
export interface CanRewardIdsResp {
  list: RewardIds[]
}

export interface RewardIds {
  id: string
  list: string[]
}

export interface TouZiPanelResp {
  touziStatus: number
  list: IntStrMsg[]
}

export interface NoticeMultipleToLeaveResp {
  list: string[]
}

/**
 * Another { list: string[] } shape, identical in structure to RepeatedStrMsg, BatchPickItemReq and
 * NoticeMultipleToLeaveResp. The compiler lets any of them stand in for another, so the message
 * name has to be chosen with care when sending.
 */
export interface BatchPickItemResp {
  list: string[]
}

export type TianMingBaoXiaPanelResp = Record<never, never>

export type TianMingBaoXiaResp = Record<never, never>

/**
 * The three lists share one element type, and the prefix of the field name is all that separates
 * them. Swapping mrList, ltList and lcList raises no type error.
 */
export interface EveryDayRecharge {
  count: number
  counter: number
  dayCount: number
  mrList: IntStrMsg[]
  ltList: IntStrMsg[]
  lcList: IntStrMsg[]
}

export type RecycleLog = Record<never, never>

export interface ZhanLingResponse {
  lv: number
  exp: number
  generals: number[]
  highs: number[]
  status: number
  taskList: string[]
  time: number
}

/**
 * Four Int3IdMsg lists in two pairs: glance and deification, each with an Accumulate partner. The
 * triples do not name their list, so sort them out by field before combining any.
 */
export interface SevenGodResp {
  glanceList: Int3IdMsg[]
  deificationList: Int3IdMsg[]
  glanceAccumulateList: Int3IdMsg[]
  deificationAccumulateList: Int3IdMsg[]
  time: number
}

export interface TimeLimitList {
  timeLimit: TimeLimit[]
}

export interface WelfareCardResponse {
  list: Int2StrMsg[]
}

export type GoldTurntableResponse = Record<never, never>

/**
 * Carries the whole set as reply 250, while reply 251 sends one bare OperationActivityInfo. A
 * client that keeps the list can replace the entry with the same activityId when the single form
 * arrives.
 */
export interface OperationActivityPanelResponse {
  operationActivitys: OperationActivityInfo[]
}

export interface OperationActivityInfo {
  activityId: string
  startTime: number
  /**
   * Separate from closeTime below, so an activity has two later time points as well as startTime.
   * Code that hides or disables an activity has to choose between them deliberately.
   */
  endTime: number
  closeTime: number
}

export type TianMingBaoXiaRecordResponse = Record<never, never>

export type ShuangDanWelfareResp = Record<never, never>

export type ShuangDanRebateResp = Record<never, never>

export interface VereDiInvestPanelInfo {
  list: Str2Msg[]
}

export type ChunJieQianDaoInfo = Record<never, never>

export type NewYearShopping = Record<never, never>

export interface TeammatePlaceResp {
  list: Place[]
}

/**
 * Mixes generic names with a specific one: strValue, intValue and intValue2 next to name.
 * TeammatePlaceResp lists these rows and is used by replies 274 and 426.
 */
export interface Place {
  strValue: string
  intValue: number
  intValue2: number
  name: string
}

export type XishiInfo = Record<never, never>

export type ShowRankingResp = Record<never, never>

/**
 * The shared view of a player, used alone as reply 303, in lists such as InitEyePlayer.chrList,
 * and as a nullable member of several panels. A field added here becomes part of all those
 * messages at once, including panels that show just a few of the values.
 */
export interface EyePlayer {
  id: string
  name: string
  serverId: string
  currentX: number
  currentY: number
  curHp: number
  maxHp: number
  curMp: number
  maxMp: number
  vocation: number
  sex: number
  lv: number
  zhuanShengLv: number
  fengHaoLv: number
  vereDiLevel: number
  death: number
  /**
   * Two speeds travel side by side, this one and realMoveSpeed. EyePartner, EyeMonster and
   * PlayerAttribute have both as well, but EyePet has realMoveSpeed alone, so shared movement code
   * can rely on that second field.
   */
  moveSpeed: number
  realMoveSpeed: number
  group: string
  teamId: string
  teamLead: number
  familyId: string
  familyName: string
  familyRank: number
  pkValue: number
  pkCombat: number
  chengMing: number
  baFuLv: number
  transformResId: number
  clothItemId: string
  weaponItemId: string
  usedClothId: string
  usedWeaponId: string
  usedSkinId: string
  douLiId: string
  hunDunId: string
  wingHuanHuaType: number
  wingHuanHuaId: number
  faBaoHuanHuaType: number
  faBaoHuanHuaId: number
  guangHuanHuanHuaRank: number
  zuJiHuanHuaRank: number
  hunHuanLv: number
  titleList: Int2StrMsg[]
  buffers: BufferBuilder[]
  sixTowerTitle: string
  sixTowerKill: string
  /**
   * A string, as are wenDingRank and the sixTower fields beside it. Comparing such counts as text
   * orders "10" before "9", so convert them before sorting.
   */
  kuaFuPkDeadCount: string
  wenDingRank: string
  tongTianWen: number
}

/**
 * The two lists wrap single values: rechargeStatus holds numbers in intValue and
 * firstRechargeReceive holds strings in gift_id. Unwrap each one by its own field name.
 */
export interface OpenRechargeResp {
  rechargeStatus: IntIdMsg[]
  firstRechargeReceive: FirstRechargeReceiveResp[]
}

export type JuanxianInfo = Record<never, never>

export type JuBaoResponse = Record<never, never>

export interface EquipJuanXian {
  equipList: IdMsg[]
  type: number
}

/**
 * Serves requests 401 and 405. A server message comes back as PushMessageResp, which starts with
 * the same five fields, so one piece of display code can take either.
 */
export interface ChatSend {
  type: number
  msg: string
  chrId: string
  name: string
  serverId: string
}

/**
 * ChatSend's fields plus details of the speaker, a time, a status and voice data. It is sent alone
 * as reply 402 and in batches inside PushMessageResps, reply 692, so feeding batch entries one by
 * one to the handler for 402 keeps the two paths alike.
 */
export interface PushMessageResp {
  type: number
  msg: string
  chrId: string
  name: string
  serverId: string
  id: string
  targetName: string
  lv: number
  vocation: number
  sex: number
  time: number
  status: number
  list: string[]
  voiceUrl: string
  voiceTime: number
}

export interface ShowTvResp {
  /**
   * A string, whereas type in ChatSend, PushMessageResp and most other messages is a number. A
   * switch on numeric cases does not compile for this one.
   */
  type: string
  list: string[]
}

export type ApplyForTeamResp = Record<never, never>

export type TeamTeanseferLeader = Record<never, never>

export type UpdateTeamMemberResp = Record<never, never>

/**
 * Sent under requests 417 and 941. The matching reply ids carry TeamInviteResp, which adds chrId
 * and familyName, so the two directions are not interchangeable.
 */
export interface TeamInvite {
  id: string
  name: string
}

export interface TeamInviteResp {
  id: string
  chrId: string
  name: string
  familyName: string
}

export type TeamKickOut = Record<never, never>

export type ResApplyForTeamResp = Record<never, never>

export type ResApplyReq = Record<never, never>

/**
 * Sent as requests 421 and 944. The reply type under the same ids keeps just teamId and type, so a
 * client that needs the lv or name later must remember them itself.
 */
export interface TeamReplayInvite {
  chrId: string
  lv: number
  name: string
  type: number
}

export interface TeamReplayInviteResp {
  teamId: string
  type: number
}

export type TeamRefresh = Record<never, never>

export type TeamRefreshResp = Record<never, never>

export type inviteTeamMsg = Record<never, never>

export type AddFriendReq = Record<never, never>

export type AddFriendResp = Record<never, never>

export type NoticeFriendResp = Record<never, never>

export type FriendChatResp = Record<never, never>

export type FriendDealReq = Record<never, never>

export type FriendDealResp = Record<never, never>

export type FriendListResp = Record<never, never>

export type SearchFriendResp = Record<never, never>

export type OpenFriendChatPanalResp = Record<never, never>

export type MoveResp = Record<never, never>

export interface MapMonsterResponse {
  list: Int2StrMsg[]
}

export interface BroacastCaijiTargetResp {
  chrId: string
  time: number
  x: number
  y: number
}

export interface FinishTaskResp {
  id: string
}

export type RefreshCommonTaskResp = Record<never, never>

/**
 * Holds one index and one count, not lists, so a message covers a single entry. Several entries of
 * a task changing together would need several of these messages.
 */
export interface UpdateTaskConditionResp {
  id: string
  status: number
  index: number
  count: number
}

/**
 * The first three fields of Accepttask without its list. A value of this type cannot be stored
 * directly as an Accepttask; the list has to be added, for example as an empty array.
 */
export interface SysteAcceptTaskResp {
  id: string
  /**
   * Written in lower case and typed as a number, while lastTime in BufferBuilder and ItemBuilder
   * is a string. Neither the name nor the type carries over between them.
   */
  status: number
  lasttime: number
}

export interface AcceptHuanTaskResp {
  id: string
  status: number
  addCount: number
  count: number
  totalcount: number
}

export interface GetHuanResp {
  id: string
  status: number
  count: number
  isUse: number
}

export interface DropItemResp {
  result: number
  list: DropItemBuilder[]
}

/**
 * Bundles three kinds of change in reply 505. addList and changeList hold complete ItemBuilder
 * records, while removeList holds just two numbers per entry, so item details have to be read from
 * local state before a removal is applied.
 */
export interface ItemChangeResp {
  source: number
  removeList: Int2IdMsg[]
  addList: ItemBuilder[]
  changeList: ItemBuilder[]
}

export type ItemsInfoResp = Record<never, never>

/**
 * Reply 507. Items come grouped by a numeric type in PackageItemsResponse, whose array is called
 * addList, the same name ItemChangeResp uses for its additions. Loop over the groups first, then
 * over the items in each.
 */
export interface InitPackageItemsResponse {
  packageItems: PackageItemsResponse[]
}

/**
 * Names the item by realId, not by id, and holds two coordinate pairs. ItemBuilder has the same
 * four index fields, so values can be copied across by name.
 */
export interface ItemMove {
  realId: string
  currentIndexX: number
  currentIndexY: number
  indexX: number
  indexY: number
}

export interface BatchPickItemReq {
  list: string[]
}

/**
 * Listed in Requests under 513 in spite of the Resp ending, and absent from Replies. Go by the two
 * id maps, not by the name, when working out the direction of a message.
 */
export interface QuickBarMoveControlerResp {
  list: Int2StrMsg[]
}

export interface EquipCompose {
  targetId: string
  count: number
  isBinded: number
}

export type QuickComposeReq = Record<never, never>

export type ComposeOpenTypeResp = Record<never, never>

export interface DecomposeList {
  items: IntStrMsg[]
}

export interface XGShopListResp {
  list: ShopList[]
}

/**
 * The full item record, shared by reply 528, ItemChangeResp, PackageItemsResponse and
 * ViewPlayerInfo. id and realId are both strings, so passing one for the other compiles; ItemMove
 * refers to an item through realId.
 */
export interface ItemBuilder {
  id: string
  realId: string
  count: number
  currentIndexX: number
  currentIndexY: number
  indexX: number
  indexY: number
  isBinded: number
  star: number
  lv: number
  randomMagics: IntStr2Msg[]
  bore: number
  gemId: string
  isLock: number
  /**
   * lastTime and creatTime are strings while validTime at the end is a number. Date arithmetic
   * across them needs the strings converted, since "5" + 1 gives "51".
   */
  lastTime: string
  currentExp: number
  killMonsterCount: number
  creatTime: string
  mapIdString: string
  monsterNameString: string
  playerNameString: string
  validTime: number
}

export type ItemMoves = Record<never, never>

export type ShenQiComposeResponse = Record<never, never>

export interface EquipBroadcastResp {
  id: string
  /**
   * Lower case throughout, as in Strength and StrengInfo, while the gem messages use weiDu. An
   * object built for one family therefore lacks the field the other expects.
   */
  weidu: number
  index: number
  resId: string
}

export interface Recycle {
  list: Int2StrMsg[]
}

/**
 * Reply 555, the counterpart of the Recycle request with the same id. The three indexes are
 * separate required numbers, not an array, so a loop over them has to name each one.
 */
export interface RecycleResp {
  index: number
  index2: number
  index3: number
  items: IntStrMsg[]
}

export interface Strength {
  weidu: number
  buwei: number
  count: number
}

export type EquipCollectResponse = Record<never, never>

/**
 * Points at one gem position through weiDu, buWei and hole, the same three levels that nest the
 * gem lists, and adds the item id and an index. Reply 575 is an Int3StrMsg, not a type of this
 * family.
 */
export interface EquipGemInlayRequest {
  itemId: string
  index: number
  weiDu: number
  buWei: number
  hole: number
}

export interface EquipGemInfos {
  buWei: number
  equipGemInfos: EquipGemInfo[]
}

/**
 * Repeats buWei even though EquipGemInfos already groups by it. That lets a single entry travel
 * alone, as reply 578 does, and still say where it belongs; weiDu is not included, so that part
 * must come from elsewhere.
 */
export interface EquipGemInfo {
  buWei: number
  hole: number
  isOpen: number
  itemId: string
}

export interface KillMonsterMagicResponse {
  count: number
  totalCount: number
  magics: Str2Msg[]
}

export interface ShenBingSuitMagicResponse {
  shenBingSuitInfos: ShenBingSuitInfo[]
}

export interface MoBingSuitMagicResponse {
  moBingSuitInfos: MoBingSuitInfo[]
}

/**
 * Holds three coordinate pairs: current, release and target. They are all plain numbers, so a
 * swapped pair compiles. targetId names one target while list can hold several strings, which
 * leaves an area skill with no need for a different message.
 */
export interface SkillUse {
  skillId: string
  mapId: string
  attackSpeed: number
  angle: number
  currentX: number
  currentY: number
  releaseX: number
  releaseY: number
  targetX: number
  targetY: number
  targetId: string
  list: string[]
}

/**
 * Keeps the target point and angle of SkillUse but drops the current and release points. list
 * changes type as well, from strings in the request to Fighter records here, so the two messages
 * need separate handling although both use id 601.
 */
export interface SkillUseResp {
  id: string
  skillId: string
  type: number
  angle: number
  targetX: number
  targetY: number
  trapId: string
  list: Fighter[]
}

/**
 * Sends changes as number and string pairs, not as named fields like PlayerAttribute. Applying one
 * means mapping intValue to an attribute and converting strValue. The type name starts with a
 * small letter, and its key in Messages does too.
 */
export interface updatePlayerAttr {
  id: string
  list: IntStrMsg[]
}

export type DeathDropItemResp = Record<never, never>

/**
 * Reply 606 restores a character's health, position, group and death value together. RebirthResp,
 * reply 616, has a position and nothing else, so it cannot be fed to the same handler.
 */
export interface ReliveResp {
  id: string
  curHp: number
  maxHp: number
  x: number
  y: number
  group: string
  death: number
}

export interface AddSkillResp {
  id: string
  type: number
  status: number
  lefttime: number
}

export type YinchangResp = Record<never, never>

/**
 * Used by replies 613 and 614 with no field to tell them apart. A handler must keep the reply id,
 * because the contents alone do not say which of the two cases applies.
 */
export interface UpdateBuffResp {
  id: string
  buffers: BufferBuilder[]
}

export interface RebirthResp {
  x: number
  y: number
}

/**
 * One time value applies to the whole message, while list can name several entries. Entries with
 * different times therefore need separate messages.
 */
export interface ResetCD {
  type: number
  list: string[]
  time: number
}

export interface PickPlayerChangeResp {
  id: string
  name: string
  type: number
}

export interface InterServiceLoginPrepareResp {
  address: string
  port: number
  token: string
}

/**
 * Request 632, which takes a token together with serverId and chrId. Reply 631 supplies a token
 * string along with an address and port, and reply 632 is a SwitchMapResp.
 */
export interface KuafuLogin {
  token: string
  serverId: string
  chrId: string
}

export type DeleteMailReq = Record<never, never>

export type MailResp = Record<never, never>

export type ViewMailResp = Record<never, never>

export interface ShowfamilyinfoResp {
  id: string
  familyname: string
  name: string
  lv: number
  /**
   * A number here, while the money field in LoginInitResponse is a string. A shared formatter has
   * to accept both forms.
   */
  money: number
  count: number
  rank: number
  info: string
}

export type RowsMemberResp = Record<never, never>

export type RowseappResp = Record<never, never>

export type FamilyApplyDeal = Record<never, never>

export type RowseFamilyResp = Record<never, never>

export type OpenRedPacketPannelResp = Record<never, never>

export type RedHistry = Record<never, never>

export type LookUpRedPacketResp = Record<never, never>

export type RedBoxChangeList = Record<never, never>

export type MenberInfoChangeResp = Record<never, never>

export type FamilyInfoChangeResp = Record<never, never>

export interface JuanxianResp {
  /**
   * A list, although most fields called count in these messages are single numbers. Arithmetic on
   * it does not compile; go through its Int2IdMsg entries.
   */
  count: Int2IdMsg[]
  list: Int2StrMsg[]
}

export type FamilyJXPaiMingResp = Record<never, never>

export type FamilyShopResp = Record<never, never>

export type FamilySkillResp = Record<never, never>

export type LotteryExchangeResp = Record<never, never>

export type FamliyPkResp = Record<never, never>

export interface PushMessageResps {
  pushMessage: PushMessageResp[]
}

export interface GetNewTitle {
  id: string
  title: string
  slot: number
  status: number
  time: string
}

/**
 * Used by seven reply ids, 731, 732, 734, 735, 736, 738 and 740, as well as in InitEyePartner and
 * LoginPrepareResponse. The shape is the same in all of them, so what happened to the partner has
 * to be taken from the id.
 */
export interface EyePartner {
  id: string
  chrId: string
  name: string
  x: number
  y: number
  moveSpeed: number
  realMoveSpeed: number
  /**
   * Here hp is paired with maxHp. EyeMonster pairs curHp with hp and has no maxHp, and EyePlayer
   * uses curHp with maxHp. A health bar that serves all three needs its own mapping for each type.
   */
  hp: number
  maxHp: number
  lv: number
  attackType: number
  status: number
  skinId: string
  skinlist: IntStrMsg[]
}

export type PartnerMove = Record<never, never>

export interface EyePet {
  id: string
  templateId: string
  chrId: string
  name: string
  currentX: number
  currentY: number
  realMoveSpeed: number
  status: number
  time: string
}

export interface PetPanelResponse {
  usePetId: number
  pets: IntStrMsg[]
}

export interface HuoYueDuLiBaoResp {
  list: IntStrMsg[]
}

export interface HuoYueDuRewardLiBaoResp {
  list: Int2IdMsg[]
}

export interface OpenVipPanelResp {
  type: number
  vipStatus: number[]
}

export type StallListResponse = Record<never, never>

export type StallInfoResponse = Record<never, never>

export type StallPutUpRequest = Record<never, never>

export type LieMingInfo = Record<never, never>

export interface BroadcastResponse {
  list: IntStr2Msg[]
}

export type Browse = Record<never, never>

export type BrowseResp = Record<never, never>

export type HangSold = Record<never, never>

export type GetItemInfoResp = Record<never, never>

export type TradeAddItemResp = Record<never, never>

export interface TuJianRefinePanelResponse {
  list: TuJianRefineInfo[]
  buycount: number
  count: number
}

export type IdentifyResp = Record<never, never>

export type KuafuCityBossResp = Record<never, never>

export type ChatNosayFreezeRequest = Record<never, never>

export type ChatOnlinePlayerResponse = Record<never, never>

export type ChatViewPlayerInfoResponse = Record<never, never>

export type ChatFamilyNoticeResponse = Record<never, never>

export type VereDiXiLianMagicInfo = Record<never, never>

/**
 * Reply 942. The panel's own eyePlayer and the eyePlayer inside each teamlist member may both be
 * null, so a team row needs its own check even when the panel's player is present.
 */
export interface KuaFuWenDingPanelResponse {
  status: number
  btnStatus: number
  matchTime: number
  score: number
  pkCount: number
  eyePlayer: EyePlayer | null
  teamlist: KuaFuWenDingMember[]
  rewardStatus: Int3IdMsg[]
}

export interface WenDingFightPanelResponse {
  time: number
  dataMsg: Int3StrMsg[]
}

/**
 * There is no result field here, unlike in WangZhePkSettleResponse. The message gives camp and
 * winCamp as two numbers instead, so common settlement code cannot read one outcome field from
 * both.
 */
export interface WenDingSettlePanelResponse {
  camp: number
  winCamp: number
  dataMsg: Int3Str3Msg[]
}

export interface KuaFuWenDingRankPanelResponse {
  list: EyePlayer[]
  dataMsg: IntStr2Msg[]
  paiMing: number
  /**
   * A string here, whereas rank in KuaFuPkRankPanelResponse is a number. paiMing is numeric in
   * both, so the two ranking panels differ in this one field's type.
   */
  rank: string
}

export type FamilyStorehouseInfo = Record<never, never>

export interface Accepttask {
  id: string
  status: number
  lasttime: number
  list: Int2IdMsg[]
}

export type ALlRecycleLog = Record<never, never>

export type Auction = Record<never, never>

export type AuctionItem = Record<never, never>

export type BeautyBuilder = Record<never, never>

export type BeautyMove = Record<never, never>

/**
 * Two strings identify an entry, buffid and id, and nothing in the type stops them from being
 * mixed up. lastTime is a string, so convert it before counting down. The same record appears in
 * EyePlayer, EyeMonster, LoginPrepareResponse and UpdateBuffResp.
 */
export interface BufferBuilder {
  buffid: string
  id: string
  count: number
  counter: number
  lastTime: string
  lock: number
}

export interface CRActivity {
  id: string
  status: number
  count: number
  totalCount: number
  str: string
}

export interface DropItemBuilder {
  id: string
  chrId: string
  count: number
  x: number
  y: number
  playerId: string
  result: number
  /**
   * startX and startY come on top of x and y, so an item has two positions in one record. Code
   * that merely places the item must pick one pair and use it for both axes.
   */
  startX: number
  startY: number
}

export type DuoQiZhanRankDetails = Record<never, never>

export interface EyeMonster {
  id: string
  templateId: string
  currentX: number
  currentY: number
  dir: number
  moveSpeed: number
  realMoveSpeed: number
  curHp: number
  hp: number
  death: number
  canRelive: number
  group: string
  targetId: string
  targetName: string
  lv: number
  name: string
  monsterName: string
  lefttime: number
  pars: string
  buffers: BufferBuilder[]
  /**
   * Grid points as Cell objects, listed beside currentX and currentY. The list can be empty, so do
   * not read list[0] without a check.
   */
  list: Cell[]
}

export interface Cell {
  x: number
  y: number
}

export interface EyeTrap {
  id: string
  resId: string
  chrId: string
  x: number
  y: number
  dir: number
  status: number
}

export type FamilyApply = Record<never, never>

export type FamilyMemberBuilder = Record<never, never>

export type FashionResp = Record<never, never>

/**
 * One entry of SkillUseResp.list. curHp is a value in its own right next to the various damage
 * numbers, so subtracting those numbers from a health value already set from curHp would count the
 * hit twice.
 */
export interface Fighter {
  id: string
  status: number
  type: number
  x: number
  y: number
  attackResult: number
  curHp: number
  qieGe: number
  daoDaoQieGe: number
  yaZhi: number
  vereDiQieGe: number
  vereDiDamage: number
  vereDiDrugDamage: number
  vereDiBaoJi: number
  death: number
  lucky: number
  yiJi: number
}

export interface FirstRechargeReceiveResp {
  /**
   * Written with an underscore, unlike giftId in TimeLimit, so the two gift ids cannot be read
   * through one property name.
   */
  gift_id: string
}

export type FourInOneInfo = Record<never, never>

export type FriendBuilder = Record<never, never>

export type FriendMessage = Record<never, never>

export type FuLiBossDamageInfo = Record<never, never>

export interface GemTowerInfo {
  moneyCount: number
  goldCount: number
  maxLevel: number
  level: number
}

export type GoEscortResp = Record<never, never>

export type HunDunLand = Record<never, never>

export interface HuoDongOpenorClose {
  id: string
  type: number
  time: string
}

export type Identify = Record<never, never>

export type Int64StrMsg = Record<never, never>

/**
 * Six numbers counted from intValue1, then one string. It has no id of its own in Requests or
 * Replies and appears only as the row type of dataMsg in the ranking and settlement panels.
 */
export interface Int6StrMsg {
  intValue1: number
  intValue2: number
  intValue3: number
  intValue4: number
  intValue5: number
  intValue6: number
  strValue: string
}

export type InvestPanelResp = Record<never, never>

export type ItemsList = Record<never, never>

export type JnbossInfo = Record<never, never>

export type JuanxianRank = Record<never, never>

export type KuaFuCopyRoomInfo = Record<never, never>

export type KuaFuCopyRoomMember = Record<never, never>

export interface KuaFuWenDingMember {
  eyePlayer: EyePlayer | null
  playerAttack: number
}

export type KuaFuZhanFamilyInfo = Record<never, never>

export type KuaFuZhanResp = Record<never, never>

export type LeagueAppListResp = Record<never, never>

export type LeagueBuilder = Record<never, never>

export type LeagueListResp = Record<never, never>

export type LeagueSignUpResp = Record<never, never>

export type LieMingBuilder = Record<never, never>

export type LuckyLootChange = Record<never, never>

export type LuckyLootNotice = Record<never, never>

export type MailBuilder = Record<never, never>

export interface MoBingSuitInfo {
  suitType: number
  magics: Str2Msg[]
  killMonsterCount: number
}

export type NoticeOperateResp = Record<never, never>

export type NoticePiaoBaoResp = Record<never, never>

export type NPCContentResp = Record<never, never>

export type OpenOfflineResp = Record<never, never>

export type OpenRechargeBossResp = Record<never, never>

export interface PackageItemsResponse {
  type: number
  addList: ItemBuilder[]
}

export interface PickItem {
  type: number
  typevalue: number
  itemList: IntStr2Msg[]
}

/**
 * A flat set of numbers, nullable where LoginPrepareResponse holds it. Attack and defence values
 * come as min and max pairs, and nothing enforces that min stays below max. Later changes arrive
 * as updatePlayerAttr pairs with string values, so convert them before writing them into these
 * fields.
 */
export interface PlayerAttribute {
  curHp: number
  maxHp: number
  curMp: number
  maxMp: number
  minAttack: number
  maxAttack: number
  minPAttack: number
  maxPAttack: number
  minMAttack: number
  maxMAttack: number
  minDAttack: number
  maxDAttack: number
  minPDefence: number
  maxPDefence: number
  minMDefence: number
  maxMDefence: number
  moveSpeed: number
  realMoveSpeed: number
  attackSpeed: number
  mingZhong: number
  mingZhongRate: number
  shanBi: number
  shanBiRate: number
  hpRecovery: number
  hpRate: number
  attack: number
  defense: number
  qieGeDamage: number
  qieGeDamageLv: number
  qieGeDamageRate: number
  baoJi: number
  baoJiShangHai: number
  baoJiShangHaiRate: number
  kangBaoJi: number
  renXing: number
  renXingRate: number
  baoJiMianShang: number
  shuangBei: number
  sanBei: number
  siBei: number
  beiGong: number
  shenSheng: number
  shenShengRate: number
  damage: number
  ignoreDefense: number
  damageSkill: number
  partnerDamage: number
  partnerDamageRate: number
  partnerDamageChange: number
  lucky: number
  curse: number
  bossZengShang: number
  bossZengShangRate: number
  kangBossFanTan: number
  kangBossFanTanRate: number
  materialBao: number
  equipDiaoLuo: number
  equipFangDiaoLuo: number
  pkValue: number
  appendHarmRate: number
  reductionHarmRate: number
  pkZengShangRate: number
  pkJianShangRate: number
  zsZengShang: number
  fsZengShang: number
  dsZengShang: number
  zsJianShang: number
  fsJianShang: number
  dsJianShang: number
  maBi: number
  kangMaBi: number
  shiHua: number
  kangShiHua: number
  xiHp: number
  xiHpRate: number
  kangXiHp: number
  kangXiHpRate: number
  componseRate: number
  decomposeRate: number
  recycleCurrencyRate: number
  recycleMaterialRate: number
  skillExpRate: number
  reductionBossDamage: number
  reductionBossHarm: number
  mpRecovery: number
  mpJianShang: number
  mpDiShang: number
  maBiTime: number
  kangShuangBei: number
  kangSanBei: number
  vereDiAttack: number
  vereDiAttackRate: number
  vereDiDefense: number
  vereDiDefenseRate: number
  vereDiBaoJi: number
  vereDiBaoShang: number
  vereDiBaoShangRate: number
  vereDiQieGe: number
  vereDiQieGeRate: number
  vereDiZengShang: number
  vereDiJianShang: number
  vereDiBeiGong: number
  vereDiDrugRate: number
  vereDiDrugDamage: number
  tongTianRate: number
  vereDiSanBei: number
}

export type RankPlayerBuilder = Record<never, never>

export type RowseFamily = Record<never, never>

export interface ShenBingInfo {
  type: number
  star: number
}

/**
 * Has the same three members as MoBingSuitInfo. The compiler treats the two as equal, so the name
 * of the surrounding list is what keeps the kinds apart.
 */
export interface ShenBingSuitInfo {
  suitType: number
  magics: Str2Msg[]
  killMonsterCount: number
}

export interface ShopList {
  itemId: string
  count: number
  counter: number
  type: number
}

export interface ShouCangInfo {
  level: number
  status: number[]
}

/**
 * Another case of a repeated name: LoginPrepareResponse.shouCangInfos holds these, and the field
 * of the same name inside holds ShouCangInfo. A single flag is read as
 * shouCangInfos[i].shouCangInfos[j].status[k].
 */
export interface ShouCangList {
  weiDu: number
  shouCangInfos: ShouCangInfo[]
}

export type ShowPlayer = Record<never, never>

export type ShowPlayerInfo = Record<never, never>

export type SixTowerPlayer = Record<never, never>

export interface SkillBuilder {
  id: string
  currentExp: number
  time: number
  lefttime: number
  list: string[]
}

export type StallItemInfo = Record<never, never>

export type Str5IdMsg = Record<never, never>

export interface StrengInfo {
  weidu: number
  /**
   * Bare numbers with no key, so a level is identified purely by its position in the array.
   * Filtering or sorting the list loses that link; for [4, 0, 7], dropping the 0 moves 7 from
   * index 2 to index 1.
   */
  lvs: number[]
}

export type StrIntFloatMsg = Record<never, never>

export type TaskMonster = Record<never, never>

export type TeamBuilder = Record<never, never>

export type TempMap = Record<never, never>

export type TianMingBaoXiaItem = Record<never, never>

export type TianMingBaoXiaRecordInfo = Record<never, never>

export interface TimeLimit {
  giftId: string
  times: number
  select: number
  status: number
  /**
   * An array of numbers, while times just above is a single number. Read an element of count, not
   * the field itself, when a plain amount is needed.
   */
  count: number[]
}

export type ToubaoListResp = Record<never, never>

export interface TuJianRefineInfo {
  id: string
  surplusTime: number
  itemId: string
  itemCount: number
  uuid: string
}

export type UpFashionResp = Record<never, never>

export interface VereDiDataInfo {
  vereDiLevel: number
  vereDiFlyUpLevel: number
  shenHunStar: number
  status: number
  hiddenWeaponId: number
}

export type VereDiFightPanelResp = Record<never, never>

export type VereDiFightRankResp = Record<never, never>

export type VereDiFightReward = Record<never, never>

export type VereDiXiLianBuWeiInfo = Record<never, never>

export type VereDiXiLianInfo = Record<never, never>

export type XishiRank = Record<never, never>

export type ZhongShenFanLi = Record<never, never>

/** Every message by its name. */
export interface Messages {
  /**
   * Lets generic code go from a name to its shape: Messages['IdMsg'] is IdMsg, and keyof Messages
   * is the union of valid names. Interfaces are erased when compiled, so this helps type checking
   * only; a lookup at run time needs a real object.
   */
  IdMsg: IdMsg
  IntIdMsg: IntIdMsg
  Int2IdMsg: Int2IdMsg
  Int3IdMsg: Int3IdMsg
  Int4IdMsg: Int4IdMsg
  IntStrMsg: IntStrMsg
  Int2StrMsg: Int2StrMsg
  Int3StrMsg: Int3StrMsg
  IntStr2Msg: IntStr2Msg
  IntStr3Msg: IntStr3Msg
  Int2Str2Msg: Int2Str2Msg
  Int3Str3Msg: Int3Str3Msg
  Str2Msg: Str2Msg
  Str3Msg: Str3Msg
  RepeatedIntIdMsg: RepeatedIntIdMsg
  RepeatedStrMsg: RepeatedStrMsg
  ErrorMsg: ErrorMsg
  LoginCheckReq: LoginCheckReq
  LoginCheckRes: LoginCheckRes
  LoginInitResponse: LoginInitResponse
  LoginPrepareResponse: LoginPrepareResponse
  EquipGemList: EquipGemList
  LoginCheckResponse: LoginCheckResponse
  SwitchMapResp: SwitchMapResp
  NoticeClientScript: NoticeClientScript
  InitEyePlayer: InitEyePlayer
  InitEyeMonster: InitEyeMonster
  InitDropItemsResp: InitDropItemsResp
  InitEyePartner: InitEyePartner
  InitEyeTrap: InitEyeTrap
  InitEyePet: InitEyePet
  NoticeAddExp: NoticeAddExp
  CommonSettingUpdate: CommonSettingUpdate
  NPCFunctionInfoResp: NPCFunctionInfoResp
  GuajiSetting: GuajiSetting
  GuajiShouyi: GuajiShouyi
  PickList: PickList
  ViewPlayerInfo: ViewPlayerInfo
  OpenHuodongPanelResp: OpenHuodongPanelResp
  HuodongOpenOrCloseResp: HuodongOpenOrCloseResp
  OpenBossPanelResp: OpenBossPanelResp
  MapBossResp: MapBossResp
  GongShaMapPanelResp: GongShaMapPanelResp
  GongshaMsgPanelResp: GongshaMsgPanelResp
  DaobaozeiResp: DaobaozeiResp
  GetKillingBossResp: GetKillingBossResp
  RechargeBossResponse: RechargeBossResponse
  TianguanSuccess: TianguanSuccess
  Items2: Items2
  FirePointResp: FirePointResp
  FirePanelResp: FirePanelResp
  SixTowerList: SixTowerList
  SixTowerPanelResp: SixTowerPanelResp
  BoxPanelResp: BoxPanelResp
  ShengLingMapResp: ShengLingMapResp
  LingtuMsgPanel: LingtuMsgPanel
  LingtuMsgMap: LingtuMsgMap
  ChangeList: ChangeList
  DuoQiZhanMsgMap: DuoQiZhanMsgMap
  DuoQiZhanRankMsgMap: DuoQiZhanRankMsgMap
  Items: Items
  MyLeagueResp: MyLeagueResp
  KuaFuPkPanelResponse: KuaFuPkPanelResponse
  KuaFuPkShopPanelResponse: KuaFuPkShopPanelResponse
  WangZhePkSettleResponse: WangZhePkSettleResponse
  ZhuWangPkRankPanelResponse: ZhuWangPkRankPanelResponse
  ZhuWangPkSettlePanelResponse: ZhuWangPkSettlePanelResponse
  KuaFuPkRankPanelResponse: KuaFuPkRankPanelResponse
  KuaFuCopyRoomResponse: KuaFuCopyRoomResponse
  KuaFuCopyRoom: KuaFuCopyRoom
  GemTowerBossPanelResponse: GemTowerBossPanelResponse
  GemTowerZhuanPanInfo: GemTowerZhuanPanInfo
  WorldBossPanelResponse: WorldBossPanelResponse
  WorldBossRankRewardPanel: WorldBossRankRewardPanel
  RankReward: RankReward
  FuLiBossInfoResponse: FuLiBossInfoResponse
  FuLiBossTopList: FuLiBossTopList
  FuLiBossDamageList: FuLiBossDamageList
  GemBackRoomTrackResponse: GemBackRoomTrackResponse
  KuaFuMiJingPanelInfo: KuaFuMiJingPanelInfo
  TongTianTaDataInfo: TongTianTaDataInfo
  KuafuBossTestResp: KuafuBossTestResp
  OpenActivityPanelResponse: OpenActivityPanelResponse
  CanRewardIdsResp: CanRewardIdsResp
  RewardIds: RewardIds
  TouZiPanelResp: TouZiPanelResp
  NoticeMultipleToLeaveResp: NoticeMultipleToLeaveResp
  BatchPickItemResp: BatchPickItemResp
  TianMingBaoXiaPanelResp: TianMingBaoXiaPanelResp
  TianMingBaoXiaResp: TianMingBaoXiaResp
  EveryDayRecharge: EveryDayRecharge
  RecycleLog: RecycleLog
  ZhanLingResponse: ZhanLingResponse
  SevenGodResp: SevenGodResp
  TimeLimitList: TimeLimitList
  WelfareCardResponse: WelfareCardResponse
  GoldTurntableResponse: GoldTurntableResponse
  OperationActivityPanelResponse: OperationActivityPanelResponse
  OperationActivityInfo: OperationActivityInfo
  TianMingBaoXiaRecordResponse: TianMingBaoXiaRecordResponse
  ShuangDanWelfareResp: ShuangDanWelfareResp
  ShuangDanRebateResp: ShuangDanRebateResp
  VereDiInvestPanelInfo: VereDiInvestPanelInfo
  ChunJieQianDaoInfo: ChunJieQianDaoInfo
  NewYearShopping: NewYearShopping
  TeammatePlaceResp: TeammatePlaceResp
  Place: Place
  XishiInfo: XishiInfo
  ShowRankingResp: ShowRankingResp
  EyePlayer: EyePlayer
  OpenRechargeResp: OpenRechargeResp
  JuanxianInfo: JuanxianInfo
  JuBaoResponse: JuBaoResponse
  EquipJuanXian: EquipJuanXian
  ChatSend: ChatSend
  PushMessageResp: PushMessageResp
  ShowTvResp: ShowTvResp
  ApplyForTeamResp: ApplyForTeamResp
  TeamTeanseferLeader: TeamTeanseferLeader
  UpdateTeamMemberResp: UpdateTeamMemberResp
  TeamInvite: TeamInvite
  TeamInviteResp: TeamInviteResp
  TeamKickOut: TeamKickOut
  ResApplyForTeamResp: ResApplyForTeamResp
  ResApplyReq: ResApplyReq
  TeamReplayInvite: TeamReplayInvite
  TeamReplayInviteResp: TeamReplayInviteResp
  TeamRefresh: TeamRefresh
  TeamRefreshResp: TeamRefreshResp
  /**
   * Keys copy the type names letter for letter, including this small first letter and that of
   * updatePlayerAttr. Changing the case of a name string before the lookup breaks these two.
   */
  inviteTeamMsg: inviteTeamMsg
  AddFriendReq: AddFriendReq
  AddFriendResp: AddFriendResp
  NoticeFriendResp: NoticeFriendResp
  FriendChatResp: FriendChatResp
  FriendDealReq: FriendDealReq
  FriendDealResp: FriendDealResp
  FriendListResp: FriendListResp
  SearchFriendResp: SearchFriendResp
  OpenFriendChatPanalResp: OpenFriendChatPanalResp
  MoveResp: MoveResp
  MapMonsterResponse: MapMonsterResponse
  BroacastCaijiTargetResp: BroacastCaijiTargetResp
  FinishTaskResp: FinishTaskResp
  RefreshCommonTaskResp: RefreshCommonTaskResp
  UpdateTaskConditionResp: UpdateTaskConditionResp
  SysteAcceptTaskResp: SysteAcceptTaskResp
  AcceptHuanTaskResp: AcceptHuanTaskResp
  GetHuanResp: GetHuanResp
  DropItemResp: DropItemResp
  ItemChangeResp: ItemChangeResp
  ItemsInfoResp: ItemsInfoResp
  InitPackageItemsResponse: InitPackageItemsResponse
  ItemMove: ItemMove
  BatchPickItemReq: BatchPickItemReq
  QuickBarMoveControlerResp: QuickBarMoveControlerResp
  EquipCompose: EquipCompose
  QuickComposeReq: QuickComposeReq
  ComposeOpenTypeResp: ComposeOpenTypeResp
  DecomposeList: DecomposeList
  XGShopListResp: XGShopListResp
  ItemBuilder: ItemBuilder
  ItemMoves: ItemMoves
  ShenQiComposeResponse: ShenQiComposeResponse
  EquipBroadcastResp: EquipBroadcastResp
  Recycle: Recycle
  RecycleResp: RecycleResp
  Strength: Strength
  EquipCollectResponse: EquipCollectResponse
  EquipGemInlayRequest: EquipGemInlayRequest
  EquipGemInfos: EquipGemInfos
  EquipGemInfo: EquipGemInfo
  KillMonsterMagicResponse: KillMonsterMagicResponse
  ShenBingSuitMagicResponse: ShenBingSuitMagicResponse
  MoBingSuitMagicResponse: MoBingSuitMagicResponse
  SkillUse: SkillUse
  SkillUseResp: SkillUseResp
  updatePlayerAttr: updatePlayerAttr
  DeathDropItemResp: DeathDropItemResp
  ReliveResp: ReliveResp
  AddSkillResp: AddSkillResp
  YinchangResp: YinchangResp
  UpdateBuffResp: UpdateBuffResp
  RebirthResp: RebirthResp
  ResetCD: ResetCD
  PickPlayerChangeResp: PickPlayerChangeResp
  InterServiceLoginPrepareResp: InterServiceLoginPrepareResp
  KuafuLogin: KuafuLogin
  DeleteMailReq: DeleteMailReq
  MailResp: MailResp
  ViewMailResp: ViewMailResp
  ShowfamilyinfoResp: ShowfamilyinfoResp
  RowsMemberResp: RowsMemberResp
  RowseappResp: RowseappResp
  FamilyApplyDeal: FamilyApplyDeal
  RowseFamilyResp: RowseFamilyResp
  OpenRedPacketPannelResp: OpenRedPacketPannelResp
  RedHistry: RedHistry
  LookUpRedPacketResp: LookUpRedPacketResp
  RedBoxChangeList: RedBoxChangeList
  MenberInfoChangeResp: MenberInfoChangeResp
  FamilyInfoChangeResp: FamilyInfoChangeResp
  JuanxianResp: JuanxianResp
  FamilyJXPaiMingResp: FamilyJXPaiMingResp
  FamilyShopResp: FamilyShopResp
  FamilySkillResp: FamilySkillResp
  LotteryExchangeResp: LotteryExchangeResp
  FamliyPkResp: FamliyPkResp
  PushMessageResps: PushMessageResps
  GetNewTitle: GetNewTitle
  EyePartner: EyePartner
  PartnerMove: PartnerMove
  EyePet: EyePet
  PetPanelResponse: PetPanelResponse
  HuoYueDuLiBaoResp: HuoYueDuLiBaoResp
  HuoYueDuRewardLiBaoResp: HuoYueDuRewardLiBaoResp
  OpenVipPanelResp: OpenVipPanelResp
  StallListResponse: StallListResponse
  StallInfoResponse: StallInfoResponse
  StallPutUpRequest: StallPutUpRequest
  LieMingInfo: LieMingInfo
  BroadcastResponse: BroadcastResponse
  Browse: Browse
  BrowseResp: BrowseResp
  HangSold: HangSold
  GetItemInfoResp: GetItemInfoResp
  TradeAddItemResp: TradeAddItemResp
  TuJianRefinePanelResponse: TuJianRefinePanelResponse
  IdentifyResp: IdentifyResp
  KuafuCityBossResp: KuafuCityBossResp
  ChatNosayFreezeRequest: ChatNosayFreezeRequest
  ChatOnlinePlayerResponse: ChatOnlinePlayerResponse
  ChatViewPlayerInfoResponse: ChatViewPlayerInfoResponse
  ChatFamilyNoticeResponse: ChatFamilyNoticeResponse
  VereDiXiLianMagicInfo: VereDiXiLianMagicInfo
  KuaFuWenDingPanelResponse: KuaFuWenDingPanelResponse
  WenDingFightPanelResponse: WenDingFightPanelResponse
  WenDingSettlePanelResponse: WenDingSettlePanelResponse
  KuaFuWenDingRankPanelResponse: KuaFuWenDingRankPanelResponse
  FamilyStorehouseInfo: FamilyStorehouseInfo
  Accepttask: Accepttask
  /**
   * The capital L in second place is part of the key. Typing the name as AllRecycleLog is rejected
   * wherever keyof Messages is expected.
   */
  ALlRecycleLog: ALlRecycleLog
  Auction: Auction
  AuctionItem: AuctionItem
  BeautyBuilder: BeautyBuilder
  BeautyMove: BeautyMove
  BufferBuilder: BufferBuilder
  CRActivity: CRActivity
  DropItemBuilder: DropItemBuilder
  DuoQiZhanRankDetails: DuoQiZhanRankDetails
  EyeMonster: EyeMonster
  Cell: Cell
  EyeTrap: EyeTrap
  FamilyApply: FamilyApply
  FamilyMemberBuilder: FamilyMemberBuilder
  FashionResp: FashionResp
  Fighter: Fighter
  FirstRechargeReceiveResp: FirstRechargeReceiveResp
  FourInOneInfo: FourInOneInfo
  FriendBuilder: FriendBuilder
  FriendMessage: FriendMessage
  FuLiBossDamageInfo: FuLiBossDamageInfo
  GemTowerInfo: GemTowerInfo
  GoEscortResp: GoEscortResp
  HunDunLand: HunDunLand
  HuoDongOpenorClose: HuoDongOpenorClose
  Identify: Identify
  Int64StrMsg: Int64StrMsg
  Int6StrMsg: Int6StrMsg
  InvestPanelResp: InvestPanelResp
  ItemsList: ItemsList
  JnbossInfo: JnbossInfo
  JuanxianRank: JuanxianRank
  KuaFuCopyRoomInfo: KuaFuCopyRoomInfo
  KuaFuCopyRoomMember: KuaFuCopyRoomMember
  KuaFuWenDingMember: KuaFuWenDingMember
  KuaFuZhanFamilyInfo: KuaFuZhanFamilyInfo
  KuaFuZhanResp: KuaFuZhanResp
  LeagueAppListResp: LeagueAppListResp
  LeagueBuilder: LeagueBuilder
  LeagueListResp: LeagueListResp
  LeagueSignUpResp: LeagueSignUpResp
  LieMingBuilder: LieMingBuilder
  LuckyLootChange: LuckyLootChange
  LuckyLootNotice: LuckyLootNotice
  MailBuilder: MailBuilder
  MoBingSuitInfo: MoBingSuitInfo
  NoticeOperateResp: NoticeOperateResp
  NoticePiaoBaoResp: NoticePiaoBaoResp
  NPCContentResp: NPCContentResp
  OpenOfflineResp: OpenOfflineResp
  OpenRechargeBossResp: OpenRechargeBossResp
  PackageItemsResponse: PackageItemsResponse
  PickItem: PickItem
  PlayerAttribute: PlayerAttribute
  RankPlayerBuilder: RankPlayerBuilder
  RowseFamily: RowseFamily
  ShenBingInfo: ShenBingInfo
  ShenBingSuitInfo: ShenBingSuitInfo
  ShopList: ShopList
  ShouCangInfo: ShouCangInfo
  ShouCangList: ShouCangList
  ShowPlayer: ShowPlayer
  ShowPlayerInfo: ShowPlayerInfo
  SixTowerPlayer: SixTowerPlayer
  SkillBuilder: SkillBuilder
  StallItemInfo: StallItemInfo
  Str5IdMsg: Str5IdMsg
  StrengInfo: StrengInfo
  StrIntFloatMsg: StrIntFloatMsg
  TaskMonster: TaskMonster
  TeamBuilder: TeamBuilder
  TempMap: TempMap
  TianMingBaoXiaItem: TianMingBaoXiaItem
  TianMingBaoXiaRecordInfo: TianMingBaoXiaRecordInfo
  TimeLimit: TimeLimit
  ToubaoListResp: ToubaoListResp
  TuJianRefineInfo: TuJianRefineInfo
  UpFashionResp: UpFashionResp
  VereDiDataInfo: VereDiDataInfo
  VereDiFightPanelResp: VereDiFightPanelResp
  VereDiFightRankResp: VereDiFightRankResp
  VereDiFightReward: VereDiFightReward
  VereDiXiLianBuWeiInfo: VereDiXiLianBuWeiInfo
  VereDiXiLianInfo: VereDiXiLianInfo
  XishiRank: XishiRank
  ZhongShenFanLi: ZhongShenFanLi
}

/** What the client sends, by id. */
export interface Requests {
  /**
   * Request and reply ids are separate number spaces: 1 is LoginCheckReq here and LoginCheckRes in
   * Replies. A lookup therefore needs the direction as well as the number. Requests[1] gives the
   * type to send, so a generic send function can tie its payload to the id.
   */
  1: LoginCheckReq
  2: IdMsg
  7: IdMsg
  10: Int2Str2Msg
  11: LoginCheckReq
  13: IdMsg
  /**
   * No entry 22 exists in Replies, so a sender must not wait for an answer under the same number.
   * Equal ids in both maps, as with 25, are not a general rule.
   */
  22: CommonSettingUpdate
  25: IdMsg
  30: IntStrMsg
  31: GuajiSetting
  34: PickList
  37: Str2Msg
  40: LoginCheckReq
  103: Int2StrMsg
  104: IntIdMsg
  109: Int2StrMsg
  110: IntStrMsg
  114: Int2IdMsg
  115: IntIdMsg
  118: Int2IdMsg
  125: IdMsg
  131: Str2Msg
  132: IdMsg
  135: IntIdMsg
  136: IntIdMsg
  142: Int3IdMsg
  143: IntStrMsg
  144: IntIdMsg
  148: IntIdMsg
  155: Str2Msg
  157: IntStr2Msg
  158: IdMsg
  159: Str2Msg
  160: IntIdMsg
  166: Int2IdMsg
  172: IdMsg
  175: Str2Msg
  177: IdMsg
  181: IntIdMsg
  187: IntIdMsg
  189: IntIdMsg
  201: IdMsg
  202: Str2Msg
  204: IdMsg
  207: IdMsg
  208: Str2Msg
  209: IdMsg
  213: IdMsg
  214: IntStrMsg
  217: IntStrMsg
  219: IdMsg
  221: IdMsg
  222: IdMsg
  223: IdMsg
  224: Int2StrMsg
  225: IntStrMsg
  227: Int2IdMsg
  229: IdMsg
  230: IdMsg
  231: IdMsg
  232: IdMsg
  233: IntIdMsg
  234: IdMsg
  236: IntIdMsg
  238: IdMsg
  239: IdMsg
  240: IdMsg
  241: IntStrMsg
  242: IntStrMsg
  243: IdMsg
  244: IdMsg
  245: Int2StrMsg
  246: IntStrMsg
  247: IntStrMsg
  248: IntStrMsg
  249: IdMsg
  253: IdMsg
  254: IntIdMsg
  256: IdMsg
  257: IdMsg
  258: IdMsg
  259: IntStrMsg
  260: IdMsg
  264: IdMsg
  265: Str2Msg
  266: IdMsg
  268: IdMsg
  269: IdMsg
  270: IdMsg
  271: IntStrMsg
  /**
   * The client sends this shape as 272 and the server sends it as 273. Here the answer with the
   * same type sits one number higher.
   */
  272: NewYearShopping
  275: IdMsg
  277: Str2Msg
  283: IdMsg
  284: IdMsg
  285: IdMsg
  286: IntStrMsg
  287: IdMsg
  288: IdMsg
  289: IdMsg
  301: IdMsg
  302: IntStrMsg
  303: Str2Msg
  305: IntIdMsg
  308: IntIdMsg
  309: Int2Str2Msg
  312: IdMsg
  313: Int2Str2Msg
  317: IntIdMsg
  318: IntIdMsg
  320: IntIdMsg
  321: IntIdMsg
  323: IdMsg
  324: IntIdMsg
  326: IntIdMsg
  329: IntIdMsg
  331: Int2IdMsg
  335: IntIdMsg
  337: Int3IdMsg
  338: Int3IdMsg
  339: EquipJuanXian
  340: IdMsg
  342: IntIdMsg
  345: IntIdMsg
  346: RepeatedIntIdMsg
  349: IdMsg
  351: IntIdMsg
  401: ChatSend
  405: ChatSend
  406: IdMsg
  411: Str2Msg
  412: IdMsg
  413: IdMsg
  414: TeamTeanseferLeader
  415: IdMsg
  /**
   * Ids 417 and 941 share TeamInvite, and 421 and 944 share TeamReplayInvite. The payloads look
   * the same on the wire types, so the caller's choice of id decides which feature is addressed.
   */
  417: TeamInvite
  418: TeamKickOut
  419: IdMsg
  420: ResApplyReq
  421: TeamReplayInvite
  422: TeamRefresh
  428: Int2IdMsg
  431: AddFriendReq
  433: IntStrMsg
  435: IntStr2Msg
  437: FriendDealReq
  440: IntStrMsg
  443: IdMsg
  454: Str3Msg
  457: IdMsg
  458: IdMsg
  459: Str2Msg
  460: Int2Str2Msg
  461: IntStrMsg
  463: Str2Msg
  467: IdMsg
  468: IdMsg
  469: IdMsg
  470: IdMsg
  472: IntStrMsg
  481: IdMsg
  482: IdMsg
  485: IntStrMsg
  488: IdMsg
  489: IdMsg
  491: IntIdMsg
  492: Int2IdMsg
  502: Int2Str2Msg
  504: Int3StrMsg
  508: Int3StrMsg
  509: ItemMove
  510: Int3StrMsg
  511: Int2IdMsg
  512: BatchPickItemReq
  /**
   * The one request whose type name ends in Resp. Replies has no 513, so nothing typed comes back
   * under that number.
   */
  513: QuickBarMoveControlerResp
  /**
   * The answer under 514 is just an IntIdMsg, and the same holds for EquipCompose sent as 554. The
   * reply does not repeat targetId, so remember what was asked if the result has to be matched to
   * an item.
   */
  514: EquipCompose
  515: QuickComposeReq
  517: IntStrMsg
  518: IntStrMsg
  520: IdMsg
  521: DecomposeList
  523: IntStrMsg
  525: Int2StrMsg
  526: BatchPickItemReq
  527: IdMsg
  528: Str2Msg
  529: ItemMoves
  532: Int2StrMsg
  533: IntStr2Msg
  534: IdMsg
  536: IdMsg
  537: Int3StrMsg
  551: Int3StrMsg
  552: Int2StrMsg
  554: EquipCompose
  555: Recycle
  556: Strength
  557: Int2IdMsg
  558: Int2IdMsg
  559: Int2IdMsg
  560: Int2IdMsg
  561: IdMsg
  562: Int2Str2Msg
  563: Int2StrMsg
  564: Int2Str2Msg
  565: Int2StrMsg
  566: Int2IdMsg
  567: Int2IdMsg
  568: Str2Msg
  569: IntStrMsg
  570: Str2Msg
  571: IntIdMsg
  572: IntIdMsg
  573: IdMsg
  574: Int3IdMsg
  575: EquipGemInlayRequest
  576: Int3IdMsg
  577: Int2IdMsg
  578: Int3IdMsg
  579: Int2IdMsg
  /**
   * Request 601 and reply 601 use different types with some equal field names. Checking only for
   * skillId or angle does not separate them; the direction does.
   */
  601: SkillUse
  602: Str3Msg
  607: IntStrMsg
  609: Int2StrMsg
  610: IntIdMsg
  616: Int2IdMsg
  619: IdMsg
  632: KuafuLogin
  642: DeleteMailReq
  643: IdMsg
  644: Int2IdMsg
  645: IdMsg
  651: Int2StrMsg
  652: IntStrMsg
  654: Str2Msg
  656: IntIdMsg
  657: IdMsg
  658: IntStr2Msg
  660: Str2Msg
  662: Str2Msg
  663: Str2Msg
  666: Int2IdMsg
  668: FamilyApplyDeal
  671: IntIdMsg
  672: IdMsg
  674: IntStrMsg
  676: Int2IdMsg
  678: IdMsg
  680: IdMsg
  683: IdMsg
  684: IntIdMsg
  685: IntIdMsg
  687: Int2StrMsg
  688: IdMsg
  689: IdMsg
  696: IdMsg
  697: IntStrMsg
  701: IntIdMsg
  702: Int2IdMsg
  703: IntIdMsg
  704: Int2IdMsg
  705: Int2IdMsg
  711: IntIdMsg
  712: Int2IdMsg
  713: IntIdMsg
  714: Int2IdMsg
  715: Int2IdMsg
  722: Int2StrMsg
  725: IntIdMsg
  728: IntStrMsg
  732: IdMsg
  733: IntStrMsg
  737: IntStr2Msg
  738: Int3StrMsg
  739: PartnerMove
  751: IntIdMsg
  752: IntStrMsg
  754: IntStrMsg
  756: IdMsg
  757: IdMsg
  758: IntIdMsg
  759: IntIdMsg
  771: IntIdMsg
  781: IntStrMsg
  782: Int2IdMsg
  783: IntIdMsg
  786: IdMsg
  788: IntIdMsg
  792: IntIdMsg
  793: IntStrMsg
  794: IntIdMsg
  795: IntStrMsg
  796: StallPutUpRequest
  797: IntStrMsg
  798: Int2StrMsg
  811: IntIdMsg
  812: IntStrMsg
  815: Int2StrMsg
  816: IntStrMsg
  817: IntStrMsg
  819: Int2StrMsg
  822: IdMsg
  823: IntStrMsg
  831: Browse
  832: IntIdMsg
  833: Int2StrMsg
  834: HangSold
  835: IdMsg
  836: IdMsg
  837: IntStr2Msg
  838: IntStrMsg
  839: IntIdMsg
  851: IdMsg
  853: IntStrMsg
  855: Int3StrMsg
  857: IntStrMsg
  859: IntStrMsg
  861: IntStr2Msg
  863: IntStrMsg
  871: IdMsg
  872: IdMsg
  873: IntStr2Msg
  874: IdMsg
  875: IdMsg
  876: DecomposeList
  879: RepeatedStrMsg
  891: IntIdMsg
  893: IdMsg
  894: Int2StrMsg
  895: IntIdMsg
  902: Int2StrMsg
  903: IdMsg
  911: ChatNosayFreezeRequest
  913: IdMsg
  919: IdMsg
  923: IntIdMsg
  924: IntIdMsg
  928: Int2IdMsg
  929: Int3StrMsg
  930: Int2StrMsg
  941: TeamInvite
  943: IdMsg
  944: TeamReplayInvite
  946: IntIdMsg
  950: Int3IdMsg
  /**
   * The ids jump from 950 to 1501, and there are smaller gaps throughout. An array indexed by id
   * would be mostly holes, and a range check is no proof that an id exists.
   */
  1501: RepeatedStrMsg
  1502: IntIdMsg
}

/** What the server sends, by id. */
export interface Replies {
  /**
   * Replies[1] to Replies[4] are four different login shapes, and LoginCheckRes and
   * LoginCheckResponse stand at opposite ends of that run. Register handlers by number, since the
   * similar names invite a mix-up.
   */
  1: LoginCheckRes
  2: LoginInitResponse
  3: LoginPrepareResponse
  4: LoginCheckResponse
  7: IntIdMsg
  8: IntIdMsg
  /**
   * This and 401 both deliver ErrorMsg. Nothing in the payload tells which of the two was used, so
   * a shared handler needs the id passed along if it matters.
   */
  9: ErrorMsg
  10: IdMsg
  11: SwitchMapResp
  14: NoticeClientScript
  15: InitEyePlayer
  16: InitEyeMonster
  17: InitDropItemsResp
  18: InitEyePartner
  19: InitEyeTrap
  20: InitEyePet
  21: NoticeAddExp
  23: Str2Msg
  24: Str2Msg
  25: NPCFunctionInfoResp
  26: IdMsg
  27: Str2Msg
  28: IdMsg
  29: IdMsg
  30: IdMsg
  32: GuajiShouyi
  33: IdMsg
  35: GuajiSetting
  36: PickList
  37: ViewPlayerInfo
  38: Int2IdMsg
  41: IdMsg
  101: OpenHuodongPanelResp
  102: HuodongOpenOrCloseResp
  103: OpenBossPanelResp
  104: MapBossResp
  105: IntStrMsg
  106: IdMsg
  107: GongShaMapPanelResp
  108: GongshaMsgPanelResp
  111: DaobaozeiResp
  112: Int2IdMsg
  113: IntIdMsg
  /**
   * GetKillingBossResp is the type for 114, 115 and 139. A map from type name back to id would
   * keep just one of the three, so dispatch has to start from the id.
   */
  114: GetKillingBossResp
  115: GetKillingBossResp
  116: DaobaozeiResp
  117: RechargeBossResponse
  119: Int2IdMsg
  120: TianguanSuccess
  121: Items2
  122: FirePointResp
  123: FirePanelResp
  124: SixTowerList
  125: Int2IdMsg
  126: SixTowerPanelResp
  127: BoxPanelResp
  128: ShengLingMapResp
  129: LingtuMsgPanel
  130: LingtuMsgMap
  132: ChangeList
  133: Int3StrMsg
  134: DuoQiZhanMsgMap
  135: DuoQiZhanRankMsgMap
  136: Items
  137: MyLeagueResp
  138: Int3IdMsg
  139: GetKillingBossResp
  140: KuaFuPkPanelResponse
  141: KuaFuPkShopPanelResponse
  142: Int4IdMsg
  143: IntStrMsg
  145: WangZhePkSettleResponse
  146: ZhuWangPkRankPanelResponse
  147: ZhuWangPkSettlePanelResponse
  148: IntStrMsg
  149: KuaFuPkRankPanelResponse
  150: ZhuWangPkRankPanelResponse
  151: ZhuWangPkRankPanelResponse
  152: ZhuWangPkSettlePanelResponse
  153: IntStrMsg
  155: KuaFuCopyRoomResponse
  156: KuaFuCopyRoom
  157: KuaFuCopyRoom
  162: Str2Msg
  163: GemTowerBossPanelResponse
  165: Int2IdMsg
  166: Int2IdMsg
  167: GemTowerZhuanPanInfo
  168: IntIdMsg
  169: WorldBossPanelResponse
  170: IntIdMsg
  171: WorldBossRankRewardPanel
  172: FuLiBossInfoResponse
  174: Str3Msg
  176: Str2Msg
  178: FuLiBossTopList
  179: FuLiBossDamageList
  180: GemBackRoomTrackResponse
  181: IntStr2Msg
  182: Int2Str2Msg
  183: IntIdMsg
  184: KuaFuMiJingPanelInfo
  185: TongTianTaDataInfo
  188: IntIdMsg
  189: Int2IdMsg
  190: KuafuBossTestResp
  191: GongshaMsgPanelResp
  192: GongShaMapPanelResp
  201: OpenActivityPanelResponse
  202: Str2Msg
  203: CanRewardIdsResp
  205: IntStr2Msg
  206: IntIdMsg
  207: TouZiPanelResp
  210: NoticeMultipleToLeaveResp
  211: BatchPickItemResp
  212: IntStrMsg
  213: TianMingBaoXiaPanelResp
  215: TianMingBaoXiaResp
  216: EveryDayRecharge
  218: RecycleLog
  220: IntStr2Msg
  222: ZhanLingResponse
  226: SevenGodResp
  228: TimeLimitList
  229: IdMsg
  230: IdMsg
  232: Int3IdMsg
  233: IntIdMsg
  234: IntStrMsg
  /**
   * Three ids in a row, 235 to 237, return WelfareCardResponse. Storing the result under the type
   * name would let one overwrite another; use the id as the key.
   */
  235: WelfareCardResponse
  236: WelfareCardResponse
  237: WelfareCardResponse
  238: GoldTurntableResponse
  239: IntIdMsg
  240: IdMsg
  243: ZhanLingResponse
  249: IntStrMsg
  250: OperationActivityPanelResponse
  251: OperationActivityInfo
  253: TianMingBaoXiaRecordResponse
  255: Str2Msg
  256: IntIdMsg
  261: ShuangDanWelfareResp
  262: ShuangDanRebateResp
  263: IntStr2Msg
  264: TouZiPanelResp
  267: VereDiInvestPanelInfo
  270: ChunJieQianDaoInfo
  271: Int2StrMsg
  273: NewYearShopping
  274: TeammatePlaceResp
  275: IntIdMsg
  278: Items2
  279: IntIdMsg
  280: Int2StrMsg
  281: IntIdMsg
  282: NoticeMultipleToLeaveResp
  283: IntIdMsg
  284: XishiInfo
  285: IntIdMsg
  286: Items
  287: IntIdMsg
  288: TianMingBaoXiaRecordResponse
  289: IntIdMsg
  302: ShowRankingResp
  303: EyePlayer
  304: IntIdMsg
  305: Int2IdMsg
  306: IntIdMsg
  307: Int2StrMsg
  309: IdMsg
  310: IntStrMsg
  311: OpenRechargeResp
  313: IdMsg
  314: IntIdMsg
  315: IntIdMsg
  317: IntIdMsg
  318: Int2IdMsg
  319: IntIdMsg
  320: Int2IdMsg
  321: Int2IdMsg
  322: IntIdMsg
  323: JuanxianInfo
  326: Int2IdMsg
  327: IntIdMsg
  328: IntIdMsg
  329: JuBaoResponse
  330: IntIdMsg
  333: IntIdMsg
  334: Int2IdMsg
  335: IntIdMsg
  336: Int2StrMsg
  337: Int4IdMsg
  338: Int3IdMsg
  339: IntIdMsg
  340: IntStrMsg
  342: Items
  344: IntIdMsg
  347: IntIdMsg
  348: IntStrMsg
  350: Int2IdMsg
  351: IntIdMsg
  352: Int2StrMsg
  353: IntIdMsg
  401: ErrorMsg
  402: PushMessageResp
  403: ShowTvResp
  404: IdMsg
  406: Str2Msg
  411: ApplyForTeamResp
  412: IdMsg
  413: IdMsg
  414: Str2Msg
  416: UpdateTeamMemberResp
  417: TeamInviteResp
  418: Str2Msg
  419: Str2Msg
  420: ResApplyForTeamResp
  421: TeamReplayInviteResp
  422: TeamRefreshResp
  423: IntStr2Msg
  424: IntStr2Msg
  425: IntStr2Msg
  426: TeammatePlaceResp
  427: ApplyForTeamResp
  428: inviteTeamMsg
  431: AddFriendResp
  432: NoticeFriendResp
  433: IntStrMsg
  434: IntStrMsg
  435: FriendChatResp
  436: FriendChatResp
  437: FriendDealResp
  438: FriendDealResp
  439: FriendListResp
  440: SearchFriendResp
  441: IntIdMsg
  442: Int2StrMsg
  443: OpenFriendChatPanalResp
  451: MoveResp
  452: Int2Str2Msg
  /**
   * One of three ids for SwitchMapResp, next to 11 and 632. Map loading that reacts only to 11
   * leaves the other two unhandled.
   */
  455: SwitchMapResp
  456: IdMsg
  462: NoticeMultipleToLeaveResp
  465: MoveResp
  467: MapMonsterResponse
  468: IntStrMsg
  469: IdMsg
  470: IdMsg
  471: BroacastCaijiTargetResp
  473: Int2IdMsg
  474: Int2IdMsg
  481: IntStr2Msg
  482: FinishTaskResp
  483: RefreshCommonTaskResp
  485: FinishTaskResp
  486: UpdateTaskConditionResp
  487: SysteAcceptTaskResp
  488: AcceptHuanTaskResp
  489: IntStrMsg
  490: GetHuanResp
  492: Int2IdMsg
  501: DropItemResp
  503: IntStrMsg
  505: ItemChangeResp
  506: ItemsInfoResp
  507: InitPackageItemsResponse
  /**
   * BatchPickItemResp answers both batch requests, 512 and 526, under their own numbers, and it
   * also arrives as 211, where the request of that number does not exist.
   */
  512: BatchPickItemResp
  514: IntIdMsg
  515: IntIdMsg
  516: ComposeOpenTypeResp
  517: IntIdMsg
  518: IntIdMsg
  519: IdMsg
  520: IntIdMsg
  521: IntIdMsg
  522: XGShopListResp
  523: Int3StrMsg
  524: IdMsg
  525: ChangeList
  526: BatchPickItemResp
  528: ItemBuilder
  529: IntIdMsg
  530: Int3Str3Msg
  531: IdMsg
  534: IntIdMsg
  535: ShenQiComposeResponse
  536: IdMsg
  553: EquipBroadcastResp
  554: IntIdMsg
  555: RecycleResp
  556: Int3IdMsg
  557: Int3IdMsg
  558: Int3IdMsg
  559: Int3IdMsg
  560: Int3IdMsg
  566: EquipCollectResponse
  567: Int3IdMsg
  568: IntIdMsg
  569: IntIdMsg
  570: IntIdMsg
  571: Int2IdMsg
  572: IntIdMsg
  573: IntStrMsg
  574: Int3IdMsg
  575: Int3StrMsg
  576: Int3IdMsg
  /**
   * Whole groups come as 577 and 579, a single gem entry as 578. The group has an equipGemInfos
   * array and the single entry does not, so the three ids cannot share one reader.
   */
  577: EquipGemInfos
  578: EquipGemInfo
  579: EquipGemInfos
  580: KillMonsterMagicResponse
  581: ShenBingSuitMagicResponse
  582: MoBingSuitMagicResponse
  601: SkillUseResp
  602: Str3Msg
  603: updatePlayerAttr
  604: IdMsg
  605: DeathDropItemResp
  606: ReliveResp
  607: IdMsg
  608: AddSkillResp
  609: YinchangResp
  610: IntIdMsg
  611: IntIdMsg
  612: IdMsg
  613: UpdateBuffResp
  /**
   * Paired with 613 on the same type, as 618 is with 603. In both pairs the payload is equal in
   * form, and the difference in meaning rests on the id.
   */
  614: UpdateBuffResp
  615: IntStrMsg
  616: RebirthResp
  617: ResetCD
  618: updatePlayerAttr
  619: PickPlayerChangeResp
  620: Str3Msg
  621: Str3Msg
  631: InterServiceLoginPrepareResp
  632: SwitchMapResp
  644: MailResp
  645: ViewMailResp
  646: IntIdMsg
  653: ShowfamilyinfoResp
  655: IntStrMsg
  657: RowsMemberResp
  659: IntIdMsg
  661: IdMsg
  664: IdMsg
  666: Int2IdMsg
  667: RowseappResp
  669: IntStrMsg
  670: IntIdMsg
  671: RowseFamilyResp
  675: OpenRedPacketPannelResp
  677: RedHistry
  678: LookUpRedPacketResp
  679: RedBoxChangeList
  680: Int4IdMsg
  681: MenberInfoChangeResp
  682: FamilyInfoChangeResp
  683: IdMsg
  684: JuanxianResp
  685: FamilyJXPaiMingResp
  686: FamilyShopResp
  687: IntStrMsg
  688: FamilySkillResp
  689: IntStrMsg
  690: LotteryExchangeResp
  691: FamliyPkResp
  692: PushMessageResps
  693: IntIdMsg
  695: RowseFamilyResp
  698: RowseFamilyResp
  699: Str3Msg
  701: Int2IdMsg
  702: Int2IdMsg
  703: IntIdMsg
  704: Int3IdMsg
  705: Int3IdMsg
  706: Int2StrMsg
  711: Int2IdMsg
  712: Int2IdMsg
  713: IntIdMsg
  714: Int3IdMsg
  715: Int3IdMsg
  716: Int2StrMsg
  721: GetNewTitle
  722: Int2Str2Msg
  723: Int2Str2Msg
  724: Str2Msg
  726: IntStrMsg
  728: IntStrMsg
  /**
   * From here to 740 most ids carry EyePartner, but 733 is an IntStrMsg in the middle of the run.
   * Do not treat the block as one range.
   */
  731: EyePartner
  732: EyePartner
  733: IntStrMsg
  734: EyePartner
  735: EyePartner
  736: EyePartner
  738: EyePartner
  740: EyePartner
  741: EyePet
  751: IntIdMsg
  752: IdMsg
  753: IntStrMsg
  754: Str2Msg
  755: IntStr2Msg
  756: Items
  757: IntStrMsg
  758: IntStrMsg
  759: IntIdMsg
  760: PetPanelResponse
  772: HuoYueDuLiBaoResp
  773: HuoYueDuRewardLiBaoResp
  774: IntIdMsg
  781: OpenVipPanelResp
  782: IntIdMsg
  784: IdMsg
  785: IntIdMsg
  788: IdMsg
  789: IdMsg
  791: StallListResponse
  792: StallInfoResponse
  799: IntStr3Msg
  800: StallInfoResponse
  811: LieMingInfo
  812: Int2StrMsg
  813: IntIdMsg
  814: IntIdMsg
  821: BroadcastResponse
  822: BroadcastResponse
  823: Str2Msg
  /**
   * Ids 831, 832, 834, 835 and 839 return BrowseResp, which declares no fields. Typed code can
   * react to the arrival of such a reply but cannot read named data from it without a cast.
   */
  831: BrowseResp
  832: BrowseResp
  834: BrowseResp
  835: BrowseResp
  837: GetItemInfoResp
  838: Int2StrMsg
  839: BrowseResp
  840: Int2Str2Msg
  852: Str2Msg
  853: IntStr2Msg
  854: IntStr2Msg
  855: Int3IdMsg
  856: TradeAddItemResp
  857: IntIdMsg
  858: IntIdMsg
  859: IntIdMsg
  860: IntIdMsg
  861: IntStrMsg
  862: IntStrMsg
  864: IntIdMsg
  871: IntStrMsg
  872: IntStrMsg
  873: IntIdMsg
  874: IntIdMsg
  876: IntIdMsg
  877: TuJianRefinePanelResponse
  891: Int2IdMsg
  893: IdentifyResp
  894: IdentifyResp
  /**
   * The same type as reply 103, far away in the numbering. Neighbouring ids do not imply a common
   * feature or shape, so look each one up.
   */
  903: OpenBossPanelResp
  904: IntIdMsg
  905: KuafuCityBossResp
  912: ChatOnlinePlayerResponse
  913: ChatViewPlayerInfoResponse
  914: ChatFamilyNoticeResponse
  921: IntIdMsg
  922: IntIdMsg
  923: IntIdMsg
  924: IntIdMsg
  925: IntIdMsg
  928: Int3StrMsg
  929: VereDiXiLianMagicInfo
  930: VereDiXiLianMagicInfo
  941: TeamInviteResp
  942: KuaFuWenDingPanelResponse
  943: Str2Msg
  944: TeamReplayInviteResp
  946: IntStrMsg
  947: WenDingFightPanelResponse
  948: WenDingSettlePanelResponse
  949: KuaFuWenDingRankPanelResponse
  950: Int4IdMsg
  /**
   * The highest reply id, while the highest request id is 1502. Neither map has an entry for the
   * other's last number, so the two should not share one upper limit.
   */
  1503: FamilyStorehouseInfo
}
