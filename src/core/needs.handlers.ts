// What the connection and the central message handlers ask of the rooms above. Each slot bears the name of the
// class that fills it, each call the name of its operation.

import type {
  AddSkillResp,
  DropItemBuilder,
  DropItemResp,
  EquipBroadcastResp,
  EyePartner,
  EyePet,
  FinishTaskResp,
  IdMsg,
  InitEyeMonster,
  InitEyePartner,
  InitEyePet,
  InitEyePlayer,
  InitEyeTrap,
  InitPackageItemsResponse,
  Int2IdMsg,
  Int2StrMsg,
  Int3IdMsg,
  Int3StrMsg,
  Int4IdMsg,
  IntIdMsg,
  IntStr2Msg,
  IntStrMsg,
  ItemChangeResp,
  KuaFuPkPanelResponse,
  KuaFuPkRankPanelResponse,
  KuaFuWenDingPanelResponse,
  KuaFuWenDingRankPanelResponse,
  LoginInitResponse,
  LoginPrepareResponse,
  NoticeMultipleToLeaveResp,
  PlayerAttribute,
  ReliveResp,
  ResetCD,
  SkillBuilder,
  SkillUseResp,
  Str2Msg,
  Str3Msg,
  SysteAcceptTaskResp,
  TeamInviteResp,
  TimeLimit,
  TuJianRefinePanelResponse,
  UpdateBuffResp,
  UpdateTaskConditionResp,
  updatePlayerAttr,
  WangZhePkSettleResponse,
  WenDingFightPanelResponse,
  XGShopListResp,
  ZhuWangPkRankPanelResponse,
  ZhuWangPkSettlePanelResponse,
} from '../../protocol/codec'
import type { ATT } from '../config/ATT'
import type { MsgType, ShortcutBtnType } from '../config/enums'
import { need } from '../engine/needs'
import type { Critter } from '../world/Critter'
import type { SelfData } from '../world/SelfData'

/** An entity of the map, as messages move and change it. */
export interface Figure {
  readonly type: number
  readonly logicX: number
  readonly logicY: number
  readonly mHead?: { updateName(): void } | null
  getAttValue(att: ATT): unknown
  /** Writes the attribute and redraws what shows it. */
  setAttValue(att: ATT, value: unknown): void
  /** Redraws what shows the attribute. */
  updateAttValue(att: ATT): void
  updateModel(): void
  updateGuangHuan(): void
  isDead(): boolean
  notifyWalk(dir: number, x: number, y: number): void
  notifyRun(dir: number, x: number, y: number): void
  notifyStopMove(x: number, y: number): void
  recorrectPos(dir: number, x: number, y: number): void
  cancleMoving(): void
  addWalkPath(dir: number, cells: number): void
  doWalk(): void
  doRun(): void
  doStand(): void
  removeAllActions(): void
  doKaohuo(on: boolean): void
  showQipo(itemId: string, count: number): void
  /** What a click of the player on it does. */
  doMouseClick(): void
}

// ---- platform ----

export const platform = need('platform', {
  /** What the login layer knows (`Pfconst`); `os` is the name of the system the client runs on. */
  login: () => ({
    accountId: '',
    code: '',
    serverId: '',
    pid: '',
    channel: '',
    svrIndex: -1,
    ip: '',
    os: '',
  }),
  isDebugPlat: (): boolean => false,
  isNative: (): boolean => false,
  /** Adds the chosen server to the account's history. */
  reqSaveHistory: (): void => {},
})

// ---- ui ----

/** Panels are named by their `PANEL_ID` member. */
export const uiManager = need('ui', {
  /** The panel manager stands, so the main scene does. */
  exists: (): boolean => false,
  showPanel: (_panel: string, _params?: unknown): void => {},
  closePanel: (_panel: string): void => {},
  showOrHidePanel: (_panel: string, _params?: unknown): void => {},
  checkPanelIsOpend: (_panel: string): boolean => false,
  showRedWelcome: (): void => {},
  addTipsByShortcutBtn: (_type: ShortcutBtnType, _click: () => void, _keep?: boolean): void => {},
  removeTipsShortcutBtn: (_type: ShortcutBtnType): void => {},
})
export const msgManager = need('ui', {
  showErrorByCode: (_code: number, _params?: string[]): void => {},
  showError: (_errorId: string, _params?: string[]): void => {},
  showMsg: (_text: string, _position: MsgType): void => {},
})
export const popManager = need('ui', {
  /** A pop-up with one button, "确定", that restarts the game. It cannot be closed in another way. */
  offerReload: (_text: string): void => {},
  /** A pop-up that only tells. */
  tell: (_text: string): void => {},
  openCangYueDao: (_message: Int2IdMsg): void => {},
  showPetGet: (_message: EyePartner): void => {},
})

// ---- world ----

export const mapManager = need('world', {
  /** Empty until the first map was entered. */
  curMapId: (): string => '',
  /** The next entry counts as a new map, even into the same one. */
  forgetLastMap: (): void => {},
  doEnterMap: (_mapId: string, _x: number, _y: number, _dir?: number): void => {},
  leaveMap: (_mapId: string): void => {},
  addUsers: (_message: InitEyePlayer): void => {},
  addMonster: (_message: InitEyeMonster): void => {},
  addDropItem: (_drop: DropItemBuilder): void => {},
  addDropsItems: (_message: DropItemResp): void => {},
  addEyeParters: (_message: InitEyePartner): void => {},
  addParter: (_partner: EyePartner): void => {},
  addEyePets: (_message: InitEyePet): void => {},
  updatePickPet: (_pet: EyePet): void => {},
  addTraps: (_message: InitEyeTrap): void => {},
  removeCritter: (_id: string): void => {},
  removeCritters: (_message: NoticeMultipleToLeaveResp): void => {},
  critterDie: (_id: string): void => {},
  critterReliveResp: (_message: ReliveResp): void => {},
  doUserTranserform: (_id: string, _look: number): void => {},
  updateCritterModel: (_bag: SelfData['critterData']): void => {},
  updateHunHuanEffect: (_figure: Critter): void => {},
  updateOtherWing: (_message: Int2StrMsg): void => {},
  updateOtherFabao: (_message: Int2StrMsg): void => {},
})
export const mapControl = need('world', { init: (): void => {} })
export const critterManager = need('world', {
  getCritter: (_id: string): Figure | null | undefined => null,
  /** The figures near the player that pass the test; within 10 cells unless a range is named. */
  getNearCritters: (_test: (figure: Figure) => boolean, _range?: number): readonly Figure[] => [],
  /** Puts the player's own figure on the map: it becomes `GameAPI.self`. */
  addSelf: (): void => {},
  /** Takes the figure away without the events of `mapManager.removeCritter`. */
  removeCritter: (_id: string): void => {},
})
export const critterUtils = need('world', {
  getLogicPosDir: (_x0: number, _y0: number, _x1: number, _y1: number): number => 0,
})
export const critterNetDataManager = need('world', {
  initPlayerAttrData: (_attributes: PlayerAttribute): void => {},
  initMainData: (_message: LoginInitResponse): void => {},
})
export const attrChangeManager = need('world', { setPlayerAttr: (_message: updatePlayerAttr): void => {} })
/** Makes `GameAPI.selfData` when there is none. */
export const selfData = need('world', { create: (): void => {} })

// ---- combat ----

export const selfControl = need('combat', {
  init: (): void => {},
  clearTarget: (): void => {},
  stopMoveAndFight: (): void => {},
  stopAutoMove: (): void => {},
  startAutoFight: (): void => {},
})
export const skillManager = need('combat', {
  initSkill: (_skills: SkillBuilder[]): void => {},
  dealSkillLvUp: (_message: IdMsg): void => {},
  onAddOrRemoveSkill: (_message: AddSkillResp): void => {},
  updateSkillExp: (_message: IntStrMsg): void => {},
  updateSkillCd: (_message: ResetCD): void => {},
})
export const skillControl = need('combat', {
  useSkillRespose: (_message: SkillUseResp): void => {},
  breakSkillRespose: (_id: string): void => {},
  playCollectAction: (_id: string, _time: number, _x: number, _y: number): void => {},
  playFanShangText: (_message: Str3Msg): void => {},
  playLoseBloodEff: (_message: Str3Msg): void => {},
})
export const buffManager = need('combat', {
  initBuff: (_id: string, _buffers: SelfData['buffers']): void => {},
  updateBuff: (_message: UpdateBuffResp): void => {},
  resetSelfBuffs: (_message: UpdateBuffResp): void => {},
})

// ---- items, tasks ----

export const itemManager = need('items', {
  setItemUserInfo: (_message: LoginPrepareResponse): void => {},
  initItemInfo: (_message: InitPackageItemsResponse | undefined): void => {},
  itemChange: (_message: ItemChangeResp | undefined): void => {},
  doWearAndTakeOffCloth: (_message: EquipBroadcastResp): void => {},
})
export const taskManager = need('tasks', {
  initTask: (_message: SelfData['playerDataPre']): void => {},
  updateVerediReward: (_rewards: Int2IdMsg[]): void => {},
  submitTaskCallBack: (_message: FinishTaskResp): void => {},
  finishTaskCallBack: (_message: FinishTaskResp): void => {},
  updateTask: (_message: UpdateTaskConditionResp): void => {},
  addTask: (_message: SysteAcceptTaskResp): void => {},
})
export const guideManager = need('tasks', { updateFuLiBossXieZhu: (_message: Str3Msg): void => {} })

// ---- hud ----

export const sysOpenManager = need('hud', {
  triggerByYsLevel: (): void => {},
  triggerByOpenDay: (): void => {},
  sysClose: (_systemId: string): void => {},
})
export const redPointManager = need('hud', {
  checkpetUpRed: (): void => {},
  checkpetSkinUpRed: (): void => {},
  checkTuJianJiHuoTab: (): void => {},
  checkTuJianQiangHuaTab: (): void => {},
  checkTuJianTiQuTab: (): void => {},
  checkXianShiJingXiRed: (): void => {},
  refreshHuoyuedu: (): void => {},
})

// ---- activities, shop ----

export const activeManager = need('activities', {
  sendRefreshActive: (): void => {},
  checkKaohuoNpc: (): boolean => false,
  /** The gifts offered for a short time, absent before the first list came. */
  getXianShiJingXi: (): TimeLimit[] | undefined => undefined,
  setXianShiJingXi: (_gifts: TimeLimit[]): void => {},
  checkShowXSFL: (_changed: boolean): void => {},
  setAnqiFuLi: (_offer: IntStr2Msg | null): void => {},
  checkShowAQLF: (_force: boolean): void => {},
})
export const shopManager = need('shop', {
  refreshDatas: (_message: XGShopListResp): void => {},
  buyRespose: (_message: Int3StrMsg): void => {},
})
export const rechargeManager = need('shop', { initGiftData: (_skip: boolean): void => {} })

// ---- bosses, arenas ----

export const kuaFuFuBenManager = need('bosses', {
  setRoomList: (_message: IntIdMsg | undefined): void => {},
  setRoomInfo: (_message: IntIdMsg | undefined): void => {},
  quitRoom: (_message: Str2Msg | undefined): void => {},
})
export const battleManager = need('pvp', {
  dealBattleInfo: (_message: KuaFuPkPanelResponse): void => {},
  updateGetRewardData: (_message: Int4IdMsg): void => {},
  dealBattleResult: (_message: WangZhePkSettleResponse): void => {},
  dealBattleScoreResult: (_message: ZhuWangPkRankPanelResponse): void => {},
  /** The result of a fight of ten against ten. */
  dealZhuWangSettingResult: (_message: ZhuWangPkSettlePanelResponse): void => {},
  dealZhuWangRankData: (_message: KuaFuPkRankPanelResponse): void => {},
  playTianFaEffect: (_message: IntStrMsg | undefined): void => {},
  addTelsonEff: (): void => {},
  deal3v3TeamInvite: (_message: TeamInviteResp): void => {},
  dealBattle3v3Info: (_message: KuaFuWenDingPanelResponse): void => {},
  deal3v3Track: (_message: WenDingFightPanelResponse): void => {},
  deal3v3RankData: (_message: KuaFuWenDingRankPanelResponse): void => {},
})

// ---- growth ----

export const wingAndFaBaoManager = need('character', {
  setWingUpLv: (_message: Int2IdMsg): void => {},
  setWingHuanHua: (_message: Int2IdMsg): void => {},
  getNewWing: (_message: IntIdMsg): void => {},
  getWingFetters: (_message: Int3IdMsg): void => {},
  setFabaoUpLv: (_message: Int2IdMsg): void => {},
  setFabaoHuanHua: (_message: Int2IdMsg): void => {},
  getNewFabao: (_message: IntIdMsg): void => {},
  getFabaoFetters: (_message: Int3IdMsg): void => {},
})
export const tuJianManager = need('cultivation', {
  setTuJianData: (_cards: Int2StrMsg[]): void => {},
  setTuJianLv: (_message: IntStrMsg): void => {},
  setTuJianSLv: (_message: IntStrMsg): void => {},
  setTuLianHuaData: (_message: TuJianRefinePanelResponse): void => {},
})
export const lieMingManager = need('cultivation', { setEquipOpened: (_count: number): void => {} })
