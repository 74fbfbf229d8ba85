// Enumerations that all features share. DEVELOPERS.md explains the pinyin words in their names. Never change their
// values: many are exchanged with the server or the channel's kit, stored on the device, or used in design tables.
// Texts that are compared with texts from elsewhere (ids, keys, colours) are plain objects.

// ---- keys of values on the device ----

/** The keys under which the device stores values. */
export const LOCAL_CONST = {
  ACCOUNT_ID: 'lastAccount',
  LAST_SERVER_ID: 'lastServerId',
  ROLE_INDEX: 'roleIndex',
  GAME_VERSION: 'GAME_VERSION',
  SERVER_VERSION: 'SERVER_VERSION',
  /** The last part of a longer key: edition id, server index, then this. */
  BUNDLE_VERSION: 'BUNDLE_VERSION',
  AGREE_XIE_YI: 'AGREE_XIE_YI',
} as const

// ---- exchanged with the server or the channel kit ----

/**
 * The reason why a connection ended. The server sends the small numbers; those above 100 come from the client itself.
 */
export enum DisconnectCase {
  resetLogin = 0,
  freeze = 1,
  dismissFamily = 2,
  mergeFamily = 3,
  gmDisconnect = 4,
  skillDisconnect = 5,
  changeProfession = 6,
  serverClose = 7,
  /** The page's address has no key, or an outdated one. */
  noKey = 8,
  timeOut = 101,
  netDisconnect = 102,
}

/** The attack modes, by the players that can be hit. */
export enum ATTACK_MODE {
  PEACE = 0,
  /** 善恶: players with a red or orange name */
  GOODBAD = 1,
  /** 行会: players of other guilds */
  FAMLIY = 2,
  ALL = 4,
  TEAM = 14,
  /** 跨服: players of other servers */
  SERVER = 5,
  /** 联盟: players outside the alliance */
  LIANMENG = 6,
  /** on special maps: players of other guilds */
  SP_FAMILY = 7,
  /** on special maps: all players */
  SP_ALL = 8,
  /** on special maps: all players */
  SP_KILL = 10,
  /** on special maps: players of other guilds */
  SP_FAMILY_12 = 12,
  /** Nothing uses it at present. */
  SERVER_13 = 13,
}

/** The chat channels. */
export enum CHANNEL_TAG {
  CURRENT = 0,
  WORLD = 1,
  GROUP = 2,
  GUILD = 3,
  PRIVATE = 4,
  /** All channels together. A single line with this tag comes from the system. */
  ALL = 5,
  MARKET = 6,
  CROSS_SERVER = 7,
  /** The log of found items, which isn't a channel for writing. */
  ITEM = 8,
}

/** The outcome of one hit. */
export enum Attack_Result {
  MISS = 0,
  SUCCESS = 1,
  CRIT = 2,
  DODGE = 3,
  /** immune */
  MIANYI = 4,
  /** life drain */
  XIXUE = 5,
  /** combo */
  LIANJI = 6,
  LUCKY = 7,
  /** fatal hit */
  ZHIMING = 8,
  /** excellent hit */
  ZHUOYUE = 9,
  /** finishing blow */
  BISHA = 10,
}

/** The moments at which the channel's kit receives information about the role. */
export enum SDK_COMMIT_USERINFO_NODE {
  NULL = 0,
  ENTER_SCENE = 1,
  SERVER_SCENE = 2,
  SERVER_VIEW = 3,
  ROLE_SCENE = 4,
  CREATE_ROLE_BEFOR = 5,
  CREATE_ROLE_SUCC = 6,
  ENTER_GAME = 7,
  START_GAME = 8,
  ROLE_LEVEL_UP = 9,
  MONEY_CHANGE_RECHARGE = 10,
  MONEY_CHANGE_IN_GAME_DISTRIBUTION = 11,
  MONEY_CHANGE_PLAYER_TRADING = 12,
  MONEY_CHANGE_RECHARGE_GIFT = 13,
  MONEY_CHANGE_OTHER = 14,
}

// ---- panels, notices, pop-ups ----

/** The layers of panels, from back to front. */
export enum UILayer {
  BOTTOM = 0,
  UI = 1,
  POP = 2,
  TOP = 3,
}

/** Groups of panels. Only one panel of a group can be open. */
export enum PanelGroup {
  Default = 0,
  Bag = 1,
  Role = 2,
}

/**
 * The positions of notices. Those at `CENTER_BOTTOM` wait until no window is open, so use them for news, not for
 * warnings.
 */
export enum MsgType {
  /** A line of the log of gains and expenses. */
  RIGHT_BOTTOM = 0,
  /** An announcement below the bar at the top, which stays for some seconds. Players can turn these off. */
  TOP_SAID = 2,
  /** A text that rolls across the bar at the top. */
  TOP_BROADCAST = 3,
  CENTER_BOTTOM = 4,
  /** A short notice in the middle of the screen. */
  OPTION = 5,
  CHAT = 6,
  /** A short notice beside the pointer; on phones, in the middle of the screen. */
  MOUSE_POS = 8,
}

/** Questions that the player can turn off by a check box. Some of them aren't asked at present. */
export enum POP_CHECK_CONST {
  BAG_FULL = 1,
  /** paying for treasure hunts (misspelled "alert") */
  XUNBAO_ATERT = 2,
  ESCORT_MAX = 3,
  ESCORT_DOUBLE = 4,
  /** boss hunts */
  TAOFABOSS_MAX = 5,
  TAOFABOSS_FINI = 6,
  /** the gem tower */
  GEM_MAP_ADD = 7,
  RECYCLETASK_MAX = 8,
  RECOVER_HP_TIP = 9,
  /** level pills */
  LEVEL_DAN_LOW = 10,
  LUCKY_SUPER = 11,
  JNBOSS_FULL = 12,
  JNBOSS_RECOST = 13,
  /** composing gems */
  GEM_COMPUSE = 14,
  RECYCLETASK_REFRESH_MAX = 15,
  TIPS_POWER_LOW = 16,
  DIAMOND_OPEN_LH = 17,
  /** rebirth */
  ZHUANSHENG_TASK = 18,
  DIAMOND_OPEN_LH2 = 19,
  /** buying gift packs */
  KAIFUHUODONG_BUYGIFT = 20,
  /** buying an investment */
  KAIFUHUODONG_TOUZIGIFT = 21,
  /** paying for encouragement in a boss fight */
  WORLDBOSS_GUWU = 22,
  /** buying the next soul ring */
  VIP_QUICKLY_BUY = 23,
  /** recycling pieces that are better than the worn ones */
  HB_RECYCLE = 24,
  /** taking goods off the stall */
  BAITAN_XIAJIA = 25,
  /** leaving the map to improve something */
  TISHENG_FLYNPC = 26,
  /** decomposing one rare piece */
  SHENZHUANG_FENJIE_ONE = 27,
  /** decomposing several pieces */
  SHENZHUANG_FENJIE_ALL = 28,
  /** paying for a better fate */
  COST_MONEY_LIEMING = 29,
  /** dropping the new attributes of a star sign */
  XINGXIU_CHONGZHU = 30,
  /** paying for dice in the gem tower */
  BAOSHI_SHAIZI_BUY = 31,
  /** buying an investment in gear of gods and demons */
  KAIFUHUODONG_VEREDITOUZIGIFT = 32,
  /** invitations to the 3v3 arena */
  BATTLE_3V3_INVATE = 33,
  /** refining gear of gods and demons (神魔) */
  SHENZHUXILIAN = 34,
}

/** Positions on the screen. Nothing uses them at present. */
export enum AREA_TYPE {
  TOP_CENTER = 0,
  BOTTOM_CENTER = 1,
}

/** Nothing uses it at present. */
export enum Direction {
  Horizontal = 0,
  Vertical = 1,
}

/** The tabs of the window for memberships. */
export enum VipPage {
  PRIVILEGES = 0,
  SOUL_RINGS = 1,
  SPONSORSHIPS = 2,
}
/** The page for recycling in the window of the bag. */
export const RECYCLING_PAGE = '2'
/** Button areas of the main screen. */
export enum SYS_AREA_M {
  RIGHT_BOTTOM = 1,
  CENTER_TOP = 2,
  LEFT = 3,
}

/** The shortcut buttons that appear on the main screen. */
export enum ShortcutBtnType {
  Mail = 'Mail',
  Friend = 'Friend',
  Family = 'Family',
  Team = 'Team',
  HBRecycle = 'HBRecycle',
  BossHelp = 'BossHelp',
  FamilyZjl = 'FamilyZjl',
  FamilyHb = 'FamilyHb',
  Msg = 'Msg',
  Cangyuedao = 'Cangyuedao',
  FamilyRedPackage = 'FamilyRedPackage',
}

/** The purpose of the bag's side panel. Nothing uses it at present. */
export enum BAG_RIGHT_TYPE {
  BAG = 1,
  STORE = 2,
  AUCTION = 3,
  TRADE = 4,
  RECYLE = 5,
  DONATE = 6,
}

/** Quick-bar cells of the desktop layout; their pictures are in `CELL_URL_NAME`. Nothing uses them at present. */
export enum QUICK_CELL_BG {
  QUICK_1 = 0,
  QUICK_2 = 1,
}

/** Quick-bar cells of the phone layout; their pictures are in `CELL_URL_NAME2`. Nothing uses them at present. */
export enum QUICK_CELL_BG2 {
  QUICK_1 = 0,
  QUICK_2 = 1,
  QUICK_3 = 2,
}

/** Letters that the number fonts draw as units: "3j5x" is 3阶5星. */
export enum LEVLE_FORMAT {
  NONE = '',
  /** 阶, a tier */
  JIE = 'j',
  /** 级, a level */
  JI = 'g',
  /** 觉, an awakening */
  JUE = 'p',
  /** 星, a star */
  XING = 'x',
  /** 转, a rebirth */
  ZHUAN = 'z',
  /** 元 */
  YUAN = 'y',
  /** 第, before an ordinal number */
  DI = 'd',
  /** 大陆, a land */
  DALU = 'l',
  /** 万, ten thousand */
  WAN = 'w',
}

// ---- colours ----

export const COLOR_CONST = {
  DEFAULT_MAIN: '#fff4e4',
  BTN_NOMAL: '#F3E4C8',
  BTN_DISENABLE: '#807B71',
  TITLE: '#F3E4C8',
  GETWAY: '#51b6b5',
  WHITE: '#bfc1c1',
  GREEN: '#64EA1A',
  BLUE: '#0b93ff',
  PURPLE: '#a225ff',
  YELLOW: '#FBE047',
  ORANGE: '#FF9600',
  RED: '#ff0202',
  PINK: '#ff418c',
  /** what something uses up */
  XH_COLOR: '#A5906F',
  GRAY: '#888888',
  ENEMY: '#ff0202',
  FRIEND: '#64ea1a',
  // names of players who have killed others: a few, more than 30, and 100 or more
  PK_RED1: '#FFF000',
  PK_RED2: '#FF0202',
  PK_RED3: '#B70000',
  /** finished entries of a list */
  PL_HUI: '#5e5c5d',
  /** owned entries of a list */
  PL_GREEN: '#64ea1a',
} as const

export const CHAT_CONTENT_COLOR = {
  MAIN_PLAYER: '#3cfff0',
  NPC: '#4eb7ff',
  WUPIN: '#3cfff0',
  GAINED: '#64ea1a',
  PRIVATE_TARGET: '#3cfff0',
} as const

/**
 * Colours of the attack modes. The keys are "COLOR" and the mode's number; 999 is for no mode. Nothing uses them at
 * present.
 */
export const ATTACK_MODE_COLORE = {
  COLOR0: '#07d107',
  COLOR1: '#f39700',
  COLOR2: '#0a93d1',
  COLOR4: '#d80505',
  COLOR14: '#ccce0a',
  COLOR999: '#d80505',
} as const

// ---- chat and friends ----

/** The limits of the chat. */
export enum CHAT_CONST {
  /** The number of emoticons. */
  EMOJI_MAX = 55,
  /** The most emoticons in one message. */
  EMOJI_ONE_MAX = 5,
  /** The most characters in one message. */
  CHAT_MAX_LEN = 30,
}

/** The lists of a player's contacts. */
export enum FriendType {
  MyFriend = 0,
  MyEnemy = 1,
  Blacklist = 2,
  RecentContacts = 3,
}

// ---- characters, fights, map ----

/** The jobs of players. */
export enum JOB {
  /** warrior */
  ZHANSHI = 0,
  /** mage */
  FASHI = 1,
  /** taoist */
  DAOSHI = 2,
}
/** The value that items and skills for every job have instead of a `JOB`. */
export const EVERY_JOB = 3

/** Single numbers: models of bodies, and levels. */
export enum Const {
  /** bodies without armour */
  DEFAULT_NONE_CLOTH_BOY = 2400,
  DEFAULT_NONE_CLOTH_GIRL = 2500,
  /** the simple models */
  EASY_CLOTH_BOY = 2603,
  EASY_CLOTH_GIRL = 2703,
  /** Below this level the main task continues by itself. */
  AUTO_TASK_LV = 150,
  /** Another name for the same level, which nothing uses at present. */
  STAND_AUTO_TASK_LV = AUTO_TASK_LV,
  /** Beginners up to this level are protected: they and all other players count as friends. */
  NEW_PLAYER_LEVEL = 70,
}

/** The relation of a figure to the player. */
export enum PK_RELATION {
  FRIEND = 0,
  ENEMY = 1,
  NEUTRAL = 2,
  COLLECT = 3,
}

/** The activity of the player's automation. */
export enum AUTO_STATE {
  default = 0,
  autoMove = 1,
  autoFight = 2,
  autoMoveEnd = 3,
  autoFightEnd = 4,
  crossMove = 5,
  collectStart = 6,
  collectEnd = 7,
}

/** Render layers of map nodes, as bit masks. Nothing uses them at present. */
export enum LayerConst {
  None = 0,
  scene = 1,
  critter = 2,
}

/** The effects of a buff. */
export enum BUFFTAG {
  /** unable to move */
  MOVE = 0,
  /** unable to attack or use skills */
  ATTACK = 1,
  FLY = 2,
  /** hidden */
  YINCANG = 3,
  EFFECT = 4,
  HEAD_EFFECT = 5,
  COLOR = 6,
  /** casting */
  YINCHANG = 7,
  FREEZE = 8,
  SKILL = 9,
  /** The number of tags. */
  MAX = 10,
}

/** Pictures that are loaded from the server, each kind from its own folder. */
export enum SERVER_DOWN_TYPE {
  ICON_NAME = 0,
  KFHUIMG_NAME = 1,
  TUJIAN_IMG = 2,
  BANGHUI_IMG = 3,
  GUIDE_IMG = 4,
}

// ---- items, costs, growth ----

/** The currencies. */
export enum COST_MONEY_TYPE {
  /** 元宝, bound or not */
  MONEY_ALL = 1,
  /** unbound 灵符 */
  GOLD = 2,
  /** 荣誉币, honour, in the field `honour` of the player */
  RONGYUBI = 3,
  /** unbound 元宝 */
  MONEY = 4,
  /** 荣誉, the same amount once more, in the field `rongyu` */
  RONGYU = 5,
  /** 灵符, bound or not */
  GOLD_ALL = 6,
}

/**
 * The origin of an attribute on a piece of equipment. The order matters: divine gear has its main attributes under the
 * first type, and its other random ones under the types after that.
 */
export enum EquipMagicType {
  /** the main attributes of divine gear, which grow with its stars */
  ShenZhuangStarMagic = 1,
  ShenZhuangBaseMagic = 2,
  ShenZhuangRateMagic = 3,
  ShenZhuangSpecialMagic = 4,
  /** enchanting */
  EquipFumoMagic = 5,
  /** strengthening */
  EquipQianghua = 6,
  EquipLuckyMagic = 7,
  /** star signs */
  EquipXingxiuMagic = 8,
  EquipGrowMagic = 9,
}

/** The tracks that an upgrade card can raise. */
export enum upgradeCardType {
  Wing = 1,
  /** treasures */
  FaBao = 2,
  /** footprints */
  ZuJi = 3,
  /** dragon soul */
  LongHun = 4,
  /** primal spirit */
  ChuanSong = 5,
  /** halo */
  GuangHuan = 6,
}

// ---- activities, system opening ----

/** The types of activities, by what decides about their days. */
export enum Active_Type {
  /** days since the server opened; some of these activities don't run on merged servers */
  openSvr = 1,
  /** days since the server was merged */
  merageSvr = 2,
  /** days since the server opened, whether it was merged or not */
  openSvrOnce = 3,
  /** two dates */
  limitTime = 4,
  /** the server itself */
  operaActive = 5,
}

/** The state of a reward. */
export enum ACTIVE_STATUS {
  /** not earned yet */
  Active_NotGet = 0,
  Active_CanGet = 1,
  /** claimed */
  Active_HasGet = 2,
  /** The player has to buy something first. */
  Active_NotBuy = 3,
}

/** The ids of activities. The letters in the names are the initials of their pinyin. */
export const ACTIVE_IDS = {
  /** 投资, investments */
  Activity_HHY_tzhd: 'touzi01',
  /** 神魔投资, investments in gods and demons */
  Activity_SM_tzhd: 'touzi02',
  /** 通天基金, the fund of the sky tower */
  Activity_tttjj: 'kf_ttjj',
  /** The window with the activities of a newly opened server, and that of a merged one: both have the same id. */
  Activity_kfhd: 'huodong01',
  Activity_hfhd: 'huodong01',
  /** 每日充值, gifts for recharging on a day */
  Activity_NewMrcz: 'kf_mrcz',
  /** 转世礼包, gifts for reincarnation */
  Activity_szlb: 'kf_szlb',
  /** 开服特惠, cheap gifts on a new server */
  Activity_KFTH: 'kf_kfth',
  /** 武学礼包, the gift with skills among them */
  Activity_KFTH_Skill_Gift: 'kf_kfth_1',
  /** 首充, rewards for the first recharge */
  Activity_SC: 'kf_sc',
  /** 七日成神, tasks for the first seven days */
  Activity_qrfs: 'qrcs',
  /** 通行证, the battle pass, and 合服战令, that of a merged server */
  Activity_kfzl: 'kf_zhanling',
  Activity_hfzl: 'hf_zhanling',
  // 直升, offers of upgrade cards: for wings, treasures, footprints, the dragon soul and the primal spirit
  Activity_cbzs: 'kf_cbzs',
  Activity_fbzs: 'yy_fbzs',
  Activity_zjzs: 'kf_zjzs',
  Activity_lhzs: 'kf_lhzs',
  Activity_cszs: 'kf_cszs',
  /** 双旦, Christmas and New Year's Day */
  Activity_sdkh: 'hd_sdkh',
  /** 新春, the Spring Festival */
  Activity_lxdy: 'hd_lxdy',
} as const

/** More ids of activities. */
export const ActivityConst = {
  /** The window with the activities of a server, like `ACTIVE_IDS.Activity_kfhd`. */
  ACTIVITY_ID: 'huodong01',
  /** 超级战令, the super battle pass */
  CHAOJIZHANLING: 'cjzl',
  /** Nothing uses it at present. */
  CZTH: 'kf_czth01',
} as const

/** The conditions under which a gift bag is shown. */
export const CHILD_ACTIVITY_SHOW = {
  /** The player owns a certain skin of the partner (misspelled). */
  PARTENT_SKIL_HH: '1',
} as const

/** System ids in `SysOpenCfg`. */
export const SYSOPEN_CONST = {
  /** the bosses of the stars (天罡BOSS) */
  JZBOSS: 'so_xuanshangBOSS',
  /** 限时惊喜, surprises for a short time */
  XSJX_ID: 'so_xianshijingxi',
  /** 微端, the small client */
  WEIDUAN: 'so_weiduan',
} as const
