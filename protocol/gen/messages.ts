// Generated from game.proto by generate.ts.

export interface IdMsg {
  strValue: string
}

export interface IntIdMsg {
  intValue: number
}

export interface Int2IdMsg {
  intValue: number
  intValue2: number
}

export interface Int3IdMsg {
  intValue: number
  intValue2: number
  intValue3: number
}

export interface Int4IdMsg {
  intValue1: number
  intValue2: number
  intValue3: number
  intValue4: number
}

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

export interface IntStr2Msg {
  intValue: number
  strValue: string
  strValue2: string
}

export type IntStr3Msg = Record<never, never>

export interface Int2Str2Msg {
  intValue: number
  intValue2: number
  strValue: string
  strValue2: string
}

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

export interface RepeatedIntIdMsg {
  list: IntIdMsg[]
}

export interface RepeatedStrMsg {
  list: string[]
}

export interface ErrorMsg {
  errorNum: number
  param: string[]
}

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

export type LoginCheckRes = Record<never, never>

export type LoginInitResponse = Record<never, never>

export type LoginPrepareResponse = Record<never, never>

export type LoginCheckResponse = Record<never, never>

export interface SwitchMapResp {
  mapUuid: string
  mapId: string
  x: number
  y: number
  dir: number
}

export type NoticeClientScript = Record<never, never>

export type InitEyePlayer = Record<never, never>

export type InitEyeMonster = Record<never, never>

export type InitDropItemsResp = Record<never, never>

export type InitEyePartner = Record<never, never>

export type InitEyeTrap = Record<never, never>

export type InitEyePet = Record<never, never>

export type NoticeAddExp = Record<never, never>

export type CommonSettingUpdate = Record<never, never>

export type NPCFunctionInfoResp = Record<never, never>

export type GuajiSetting = Record<never, never>

export type GuajiShouyi = Record<never, never>

export type PickList = Record<never, never>

export type ViewPlayerInfo = Record<never, never>

export type OpenHuodongPanelResp = Record<never, never>

export type HuodongOpenOrCloseResp = Record<never, never>

export type OpenBossPanelResp = Record<never, never>

export type MapBossResp = Record<never, never>

export type GongShaMapPanelResp = Record<never, never>

export type GongshaMsgPanelResp = Record<never, never>

export type DaobaozeiResp = Record<never, never>

export type GetKillingBossResp = Record<never, never>

export type RechargeBossResponse = Record<never, never>

export type TianguanSuccess = Record<never, never>

export type Items2 = Record<never, never>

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

export type Items = Record<never, never>

export type MyLeagueResp = Record<never, never>

export type KuaFuPkPanelResponse = Record<never, never>

export type KuaFuPkShopPanelResponse = Record<never, never>

export type WangZhePkSettleResponse = Record<never, never>

export type ZhuWangPkRankPanelResponse = Record<never, never>

export type ZhuWangPkSettlePanelResponse = Record<never, never>

export type KuaFuPkRankPanelResponse = Record<never, never>

export type KuaFuCopyRoomResponse = Record<never, never>

export type KuaFuCopyRoom = Record<never, never>

export type GemTowerBossPanelResponse = Record<never, never>

export type GemTowerZhuanPanInfo = Record<never, never>

export type WorldBossPanelResponse = Record<never, never>

export type WorldBossRankRewardPanel = Record<never, never>

export type FuLiBossInfoResponse = Record<never, never>

export type FuLiBossTopList = Record<never, never>

export type FuLiBossDamageList = Record<never, never>

export type GemBackRoomTrackResponse = Record<never, never>

export type KuaFuMiJingPanelInfo = Record<never, never>

export type TongTianTaDataInfo = Record<never, never>

export type KuafuBossTestResp = Record<never, never>

export type OpenActivityPanelResponse = Record<never, never>

export type CanRewardIdsResp = Record<never, never>

export type TouZiPanelResp = Record<never, never>

export type NoticeMultipleToLeaveResp = Record<never, never>

export type BatchPickItemResp = Record<never, never>

export type TianMingBaoXiaPanelResp = Record<never, never>

export type TianMingBaoXiaResp = Record<never, never>

export type EveryDayRecharge = Record<never, never>

export type RecycleLog = Record<never, never>

export type ZhanLingResponse = Record<never, never>

export type SevenGodResp = Record<never, never>

export type TimeLimitList = Record<never, never>

export type WelfareCardResponse = Record<never, never>

export type GoldTurntableResponse = Record<never, never>

export type OperationActivityPanelResponse = Record<never, never>

export type OperationActivityInfo = Record<never, never>

export type TianMingBaoXiaRecordResponse = Record<never, never>

export type ShuangDanWelfareResp = Record<never, never>

export type ShuangDanRebateResp = Record<never, never>

export type VereDiInvestPanelInfo = Record<never, never>

export type ChunJieQianDaoInfo = Record<never, never>

export type NewYearShopping = Record<never, never>

export type TeammatePlaceResp = Record<never, never>

export type XishiInfo = Record<never, never>

export type ShowRankingResp = Record<never, never>

export type EyePlayer = Record<never, never>

export type OpenRechargeResp = Record<never, never>

export type JuanxianInfo = Record<never, never>

export type JuBaoResponse = Record<never, never>

export type EquipJuanXian = Record<never, never>

export type ChatSend = Record<never, never>

export type PushMessageResp = Record<never, never>

export type ShowTvResp = Record<never, never>

export type ApplyForTeamResp = Record<never, never>

export type TeamTeanseferLeader = Record<never, never>

export type UpdateTeamMemberResp = Record<never, never>

export type TeamInvite = Record<never, never>

export type TeamInviteResp = Record<never, never>

export type TeamKickOut = Record<never, never>

export type ResApplyForTeamResp = Record<never, never>

export type ResApplyReq = Record<never, never>

export type TeamReplayInvite = Record<never, never>

export type TeamReplayInviteResp = Record<never, never>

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

export type MapMonsterResponse = Record<never, never>

export type BroacastCaijiTargetResp = Record<never, never>

export type FinishTaskResp = Record<never, never>

export type RefreshCommonTaskResp = Record<never, never>

export type UpdateTaskConditionResp = Record<never, never>

export type SysteAcceptTaskResp = Record<never, never>

export type AcceptHuanTaskResp = Record<never, never>

export type GetHuanResp = Record<never, never>

export type DropItemResp = Record<never, never>

export type ItemChangeResp = Record<never, never>

export type ItemsInfoResp = Record<never, never>

export type InitPackageItemsResponse = Record<never, never>

export type ItemMove = Record<never, never>

export type BatchPickItemReq = Record<never, never>

export type QuickBarMoveControlerResp = Record<never, never>

export type EquipCompose = Record<never, never>

export type QuickComposeReq = Record<never, never>

export type ComposeOpenTypeResp = Record<never, never>

export type DecomposeList = Record<never, never>

export type XGShopListResp = Record<never, never>

export type ItemBuilder = Record<never, never>

export type ItemMoves = Record<never, never>

export type ShenQiComposeResponse = Record<never, never>

export type EquipBroadcastResp = Record<never, never>

export type Recycle = Record<never, never>

export type RecycleResp = Record<never, never>

export type Strength = Record<never, never>

export type EquipCollectResponse = Record<never, never>

export type EquipGemInlayRequest = Record<never, never>

export type EquipGemInfos = Record<never, never>

export type EquipGemInfo = Record<never, never>

export type KillMonsterMagicResponse = Record<never, never>

export type ShenBingSuitMagicResponse = Record<never, never>

export type MoBingSuitMagicResponse = Record<never, never>

export type SkillUse = Record<never, never>

export type SkillUseResp = Record<never, never>

export type updatePlayerAttr = Record<never, never>

export type DeathDropItemResp = Record<never, never>

export type ReliveResp = Record<never, never>

export type AddSkillResp = Record<never, never>

export type YinchangResp = Record<never, never>

export type UpdateBuffResp = Record<never, never>

export type RebirthResp = Record<never, never>

export type ResetCD = Record<never, never>

export type PickPlayerChangeResp = Record<never, never>

export interface InterServiceLoginPrepareResp {
  address: string
  port: number
  token: string
}

export interface KuafuLogin {
  token: string
  serverId: string
  chrId: string
}

export type DeleteMailReq = Record<never, never>

export type MailResp = Record<never, never>

export type ViewMailResp = Record<never, never>

export type ShowfamilyinfoResp = Record<never, never>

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

export type JuanxianResp = Record<never, never>

export type FamilyJXPaiMingResp = Record<never, never>

export type FamilyShopResp = Record<never, never>

export type FamilySkillResp = Record<never, never>

export type LotteryExchangeResp = Record<never, never>

export type FamliyPkResp = Record<never, never>

export type PushMessageResps = Record<never, never>

export type GetNewTitle = Record<never, never>

export type EyePartner = Record<never, never>

export type PartnerMove = Record<never, never>

export type EyePet = Record<never, never>

export type PetPanelResponse = Record<never, never>

export type HuoYueDuLiBaoResp = Record<never, never>

export type HuoYueDuRewardLiBaoResp = Record<never, never>

export type OpenVipPanelResp = Record<never, never>

export type StallListResponse = Record<never, never>

export type StallInfoResponse = Record<never, never>

export type StallPutUpRequest = Record<never, never>

export type LieMingInfo = Record<never, never>

export type BroadcastResponse = Record<never, never>

export type Browse = Record<never, never>

export type BrowseResp = Record<never, never>

export type HangSold = Record<never, never>

export type GetItemInfoResp = Record<never, never>

export type TradeAddItemResp = Record<never, never>

export type TuJianRefinePanelResponse = Record<never, never>

export type IdentifyResp = Record<never, never>

export type KuafuCityBossResp = Record<never, never>

export type ChatNosayFreezeRequest = Record<never, never>

export type ChatOnlinePlayerResponse = Record<never, never>

export type ChatViewPlayerInfoResponse = Record<never, never>

export type ChatFamilyNoticeResponse = Record<never, never>

export type VereDiXiLianMagicInfo = Record<never, never>

export type KuaFuWenDingPanelResponse = Record<never, never>

export type WenDingFightPanelResponse = Record<never, never>

export type WenDingSettlePanelResponse = Record<never, never>

export type KuaFuWenDingRankPanelResponse = Record<never, never>

export type FamilyStorehouseInfo = Record<never, never>

export type Accepttask = Record<never, never>

export type ALlRecycleLog = Record<never, never>

export type Auction = Record<never, never>

export type AuctionItem = Record<never, never>

export type BeautyBuilder = Record<never, never>

export type BeautyMove = Record<never, never>

export type BufferBuilder = Record<never, never>

export type CRActivity = Record<never, never>

export type DropItemBuilder = Record<never, never>

export type DuoQiZhanRankDetails = Record<never, never>

export type EyeMonster = Record<never, never>

export type EyeTrap = Record<never, never>

export type FamilyApply = Record<never, never>

export type FamilyMemberBuilder = Record<never, never>

export type FashionResp = Record<never, never>

export type Fighter = Record<never, never>

export type FirstRechargeReceiveResp = Record<never, never>

export type FourInOneInfo = Record<never, never>

export type FriendBuilder = Record<never, never>

export type FriendMessage = Record<never, never>

export type FuLiBossDamageInfo = Record<never, never>

export type GemTowerInfo = Record<never, never>

export type GoEscortResp = Record<never, never>

export type HunDunLand = Record<never, never>

export type HuoDongOpenorClose = Record<never, never>

export type Identify = Record<never, never>

export type Int64StrMsg = Record<never, never>

export type Int6StrMsg = Record<never, never>

export type InvestPanelResp = Record<never, never>

export type ItemsList = Record<never, never>

export type JnbossInfo = Record<never, never>

export type JuanxianRank = Record<never, never>

export type KuaFuCopyRoomInfo = Record<never, never>

export type KuaFuCopyRoomMember = Record<never, never>

export type KuaFuWenDingMember = Record<never, never>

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

export type MoBingSuitInfo = Record<never, never>

export type NoticeOperateResp = Record<never, never>

export type NoticePiaoBaoResp = Record<never, never>

export type NPCContentResp = Record<never, never>

export type OpenOfflineResp = Record<never, never>

export type OpenRechargeBossResp = Record<never, never>

export type PackageItemsResponse = Record<never, never>

export type PickItem = Record<never, never>

export type PlayerAttribute = Record<never, never>

export type RankPlayerBuilder = Record<never, never>

export type RowseFamily = Record<never, never>

export type ShenBingInfo = Record<never, never>

export type ShenBingSuitInfo = Record<never, never>

export type ShopList = Record<never, never>

export type ShouCangInfo = Record<never, never>

export type ShouCangList = Record<never, never>

export type ShowPlayer = Record<never, never>

export type ShowPlayerInfo = Record<never, never>

export type SixTowerPlayer = Record<never, never>

export type SkillBuilder = Record<never, never>

export type StallItemInfo = Record<never, never>

export type Str5IdMsg = Record<never, never>

export type StrengInfo = Record<never, never>

export type StrIntFloatMsg = Record<never, never>

export type TaskMonster = Record<never, never>

export type TeamBuilder = Record<never, never>

export type TempMap = Record<never, never>

export type TianMingBaoXiaItem = Record<never, never>

export type TianMingBaoXiaRecordInfo = Record<never, never>

export type TimeLimit = Record<never, never>

export type ToubaoListResp = Record<never, never>

export type TuJianRefineInfo = Record<never, never>

export type UpFashionResp = Record<never, never>

export type VereDiDataInfo = Record<never, never>

export type VereDiFightPanelResp = Record<never, never>

export type VereDiFightRankResp = Record<never, never>

export type VereDiFightReward = Record<never, never>

export type VereDiXiLianBuWeiInfo = Record<never, never>

export type VereDiXiLianInfo = Record<never, never>

export type XishiRank = Record<never, never>

export type ZhongShenFanLi = Record<never, never>

/** Every message by its name. */
export interface Messages {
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
  FuLiBossInfoResponse: FuLiBossInfoResponse
  FuLiBossTopList: FuLiBossTopList
  FuLiBossDamageList: FuLiBossDamageList
  GemBackRoomTrackResponse: GemBackRoomTrackResponse
  KuaFuMiJingPanelInfo: KuaFuMiJingPanelInfo
  TongTianTaDataInfo: TongTianTaDataInfo
  KuafuBossTestResp: KuafuBossTestResp
  OpenActivityPanelResponse: OpenActivityPanelResponse
  CanRewardIdsResp: CanRewardIdsResp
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
  1: LoginCheckReq
  2: IdMsg
  7: IdMsg
  10: Int2Str2Msg
  11: LoginCheckReq
  13: IdMsg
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
  513: QuickBarMoveControlerResp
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
  1501: RepeatedStrMsg
  1502: IntIdMsg
}

/** What the server sends, by id. */
export interface Replies {
  1: LoginCheckRes
  2: LoginInitResponse
  3: LoginPrepareResponse
  4: LoginCheckResponse
  7: IntIdMsg
  8: IntIdMsg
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
  1503: FamilyStorehouseInfo
}
