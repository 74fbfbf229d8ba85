/**
 * The names of the application events. The values are the keys on the event bus. Two pairs of names share a value, and
 * mean the same event: `SET_CHANGE` and `USER_SETTING_CHANGE`, `ACTIVE_TIMEOVER` and `ACTIVE_TIME_OVER`.
 * DEVELOPERS.md explains the pinyin words.
 */
export const EventType = {
  FLY_TULONG: 'FLY_TULONG',
  UPDATE_FPS: 'UPDATE_FPS',
  CHANGE_TARGET_LIST: 'CHANGE_TARGET_LIST',
  CHANGE_TARGET_TAB: 'CHANGE_TARGET_TAB',
  /** The phone's shell has hidden the app (true) or shows it again (false). */
  BACKGROUND_CHANGE: 'BACKGROUND_CHANGE',
  HOT_ENTER: 'HOT_ENTER',
  HOT_NEED_UPDATE: 'HOT_NEED_UPDATE',
  HOT_UPDATE_PROGRESS: 'HOT_UPDATE_PROGRESS',
  HOT_FILE_UPDATE: 'HOT_FILE_UPDATE',
  HOT_SUCCESS_UPDATE: 'HOT_SUCCESS_UPDATE',
  HOT_UPDATE_END: 'HOT_UPDATE_END',
  HOT_REMOTE_VERSION: 'HOT_REMOTE_VERSION',
  OPEN_FULL_WEBVIEW: 'OPEN_FULL_WEBVIEW',
  HOT_On_Progress: 'HotUpdate_Event_On_Progress',
  HOT_On_NeedUpdate: 'HotUpdate_Event_On_NeedUpdate',
  HOT_Finish_Update: 'HotUpdate_Event_Finish',
  HOT_On_ALREADY_UP_TO_DATE: 'HotUpdate_Event_On_ALREADY_UP_TO_DATE',
  HOT_On_Fail_Update: 'HotUpdate_Event_On_Fail_Update',
  CHANGE_PID: 'CHANGE_PID',
  CHANGE_ROTATION: 'CHANGE_ROTATION',
  SDKLOGIN_SUCCESS: 'SDKLOGIN_SUCCESS',
  SDKLOGIN_FILE: 'SDKLOGIN_FILE',
  /** The connection to the game server is open, for the first time or again. */
  SOCKET_CONNECT: 'SOCKET_CONNECT',
  /** The connection has ended and is not restored: the reason. The player has to sign in again. */
  SOCKET_CONNECT_ERROR: 'SOCKET_CONNECT_ERROR',
  /** The connection to the world was lost and is being restored (true), or this has ended (false). */
  LINE_MENDING: 'LINE_MENDING',
  /** The server has stopped answering on an open connection (true), or answers again (false). */
  LINE_LATE: 'LINE_LATE',
  /** The server has answered the login: the result, and the account's characters. */
  LOGIN_CHECK_RESP: 'LOGIN_CHECK_RESP',
  /** A message or question that is also shown before windows can be opened. */
  MAIN_BEFOR_ERR: 'MAIN_BEFOR_ERR',
  SERVER_SELECT: 'SERVER_SELECT',
  /** The login has succeeded, and the account's characters are known. */
  LOGIN_GET_ROLE_SUCC: 'LOGIN_GET_ROLE_SUCC',
  /** The server has refused a step of the login: the result. */
  LOGIN_INIT_ERR_RESP: 'LOGIN_INIT_RESP',
  /** The effects of skills are loaded, or were loaded before. */
  LOAD_EFFECT_SUCCESS: 'LOAD_EFFECT_SUCCESS',
  /** The looks of the player's figure have changed. */
  ROLE_CLOTH_CHANGE: 'ROLE_CLOTH_CHANGE',
  /** The contents of containers have changed: their numbers (`ItemIndex`). */
  WEIDUI_CHANGE: 'WEIDUI_CHANGE',
  /** The player enters the world, and the main screen begins to load. */
  ENTER_GAME: 'ENTER_GAME',
  MOUSE_DOWN_GLOBAL: 'MOUSE_DOWN_GLOBAL',
  /** All data of the player is known, but he is on no map yet. */
  INIT_MANAGER: 'INIT_MANAGER',
  /** The main screen is open. Emitted once per login. */
  CLIENT_INIT_OVER: 'CLIENT_INIT_OVER',
  /** A panel has opened: its `PANEL_ID`. */
  OPEN_UI: 'OPEN_UI',
  /** A panel has closed: its `PANEL_ID`. */
  CLOSE_UI: 'CLOSE_UI',
  HIDE_SUBUI: 'HIDE_SUBUI',
  TITLE_CHANGE: 'TITLE_CHANGE',
  FENGHAO_UPGRADE: 'FENGHAO_UPGRADE',
  /** The player's items have changed: the changed stacks, or nothing if he has received a whole new list. */
  ITEM_CHANGE: 'ITEM_CHANGE',
  ITEM_QUICKUSE_CHANGE: 'ITEM_QUICKUSE_CHANGE',
  ITEM_AUTO_USE_BY_COMPOSE: 'ITEM_AUTO_USE_BY_COMPOSE',
  STORAGE_CHANGE: 'STORAGE_CHANGE',
  ITEM_CD_CHANGE: 'ITEM_CD_CHANGE',
  PLAY_ITEM_FLY: 'PLAY_ITEM_FLY',
  STORE_EXPAND: 'STORE_EXPAND',
  PACKAGE_EXPAND: 'PACKAGE_EXPAND',
  /** The player has gained experience: how much. */
  PLAY_EXP_ANIMATION: 'PLAY_EXP_ANIMATION',
  /** The player is on a map, which has been loaded. `MAP_LOADED` comes just before. */
  MAP_ENTER: 'MAP_ENTER',
  /** The cells of a map have been loaded, and the player has been put on one of them. */
  MAP_LOADED: 'MAP_LOADED',
  SHAKE_MAP: 'SHAKE_MAP',
  MAP_SCALE: 'MAP_SCALE',
  /** The player is on another kind of ground, or in another area: the area, and whether players may fight there. */
  LOGIC_STATE_CHANGE: 'LOGIC_STATE_CHANGE',
  /** The player is in another area of the map. */
  AREA_CHANGE: 'AREA_CHANGE',
  /** The player has crossed the border of an area: the id of what happens there. */
  AREA_EVENT_CHANGE: 'AREA_EVENT_CHANGE',
  /** The player is on his way to a map, which may still have to be loaded. It may be the same one again. */
  MAP_WILL_CHANGE: 'MAP_WILL_CHANGE',
  /** On the node of the player's figure: an action has ended. */
  ACTION_END: 'ACTION_END',
  /** A figure that the player can fight or select is there: its attributes. */
  ADD_ENEMY: 'ADD_ENEMY',
  /** An enemy is out of sight, or no longer an enemy: its id. */
  REMOVE_ENEMY: 'REMOVE_ENEMY',
  /** The player's attack mode has changed, and with it who is his enemy. */
  PK_RELATION_CHANGE: 'PK_RELATION_CHANGE',
  /** Attributes of the player have changed: their old and new values. */
  ATTR_CHANGE: 'ATTR_CHANGE',
  ADD_MONSTER: 'ADD_MONSTER',
  ADD_PLAYER: 'ADD_PLAYER',
  REMOVE_CRITTER: 'REMOVE_CRITTER',
  ADD_DROP: 'ADD_DROP',
  SELF_HURTED: 'SELF_HURTED',
  SELF_SKILL_CB: 'SELF_SKILL_CB',
  /** A skill has changed the life of the selected figure: its id, and its life now. */
  HURTED: 'HURTED',
  /** A figure was revived: its id. */
  CRITTER_RELIVE: 'CRITTER_RELIVE',
  HP_CHANGE: 'HP_CHANGE',
  /** The player's level has changed: the old and the new one. */
  LEVEL_CHANGE: 'LEVEL_CHANGE',
  NAME_CHANGE: 'NAME_CHANGE',
  /** A figure has died: its id. */
  CRITTER_DEAD: 'CRITTER_DEAD',
  DROP_ITEM_ADDED: 'DROP_ITEM_ADDED',
  /** The lasting effects on a figure have changed: its id. */
  UPDATE_BUFF: 'UPDATE_BUFF',
  OTHER_NAME_CHANGED: 'OTHER_NAME_CHANGED',
  MP_CHANGE: 'MP_CHANGE',
  ROLE_ATTR_LEVEL_CHANGE: 'ROLE_ATTR_LEVEL_CHANGE',
  PLAYER_ATTACK_SELF: 'PLAYER_ATTACK_SELF',
  /** On the node of the player's figure: a walk has ended. Its goal, and its purpose (`MOVE_TYPE`). */
  AUTO_MOVE_END: 'AUTO_MOVE_END',
  /** An automatic walk, fight or collection has begun or ended: an `AUTO_STATE`. */
  AUTO_ROAD: 'AUTO_ROAD',
  /** A figure is on another cell: its id, and the cell. */
  CRITTER_POS_CHANGE: 'STOP_MOVE',
  /** A townsperson is out of sight, so his window closes: his id. */
  NPC_LEAVE_CLOSE: 'NPC_LEAVE_CLOSE',
  /** Another name for `SET_CHANGE`. */
  USER_SETTING_CHANGE: 'SET_CHANGE',
  SKILL_EXP_CHANGE: 'SKILL_EXP_CHANGE',
  SKILL_CD: 'SKILL_CD',
  SKILL_LVUP: 'SKILL_LVUP',
  SKILL_CHANGE: 'SKILL_CHANGE',
  SKILL_NEW_ADD: 'SKILL_NEW_ADD',
  /** The slots of the quick bar or the default skill have changed. */
  REFRESH_QUICKCELL: 'REFRESH_QUICKCELL',
  /** The player has gained so much money that coins fly to his purse: the attribute, and the amount. */
  FLY_MONEY: 'FLY_MONEY',
  SCROLL_DISABLE: 'SCROLL_DISABLE',
  SCROLL_ENABLE: 'SCROLL_ENABLE',
  QUICK_CELL_REMOVE: 'QUICK_CELL_REMOVE',
  /** A system has opened for the player: its row. */
  SYSTEM_OPEN: 'SYSTEM_OPEN',
  /** A system has closed for the player: its row. */
  SYSTEM_CLOSE: 'SYSTEM_CLOSE',
  FAMILY_INFO: 'FAMILY_INFO',
  FAMILY_JOB_CHANGE: 'FAMILY_JOB_CHANGE',
  FAMILY_LV_CHANGE: 'FAMILY_LV_CHANGE',
  HANG_HUI_HEBONG_APPLY_CHANGE: 'HANG_HUI_HEBONG_APPLY_CHANGE',
  GUILD_SHOPBUY_SUC: 'GUILD_SHOPBUY_SUC',
  FAMILY_APPLY: 'FAMILY_APPLY',
  FAMILY_RED_REWARD: 'FAMILY_RED_REWARD',
  FAMILY_SKILL_UPDATE: 'FAMILY_SKILL_UPDATE',
  FAMILY_STORE_REFRESH: 'FAMILY_STORE_REFRESH',
  /** A shortcut button of the main screen appears or changes (1), or disappears (0). */
  SHORTCUT_UPDATE: 'SHORTCUT_UPDATE',
  SHOP_BUY_SUC: 'SHOP_BUY_SUC',
  /** How much of limited goods is left has changed. */
  SHOP_LIMIT_REFRESH: 'SHOP_LIMIT_REFRESH',
  /** A setting of the player has changed: its key and value. */
  SET_CHANGE: 'SET_CHANGE',
  HB_RECYLE_SET_CHANGE: 'HB_RECYLE_SET_CHANGE',
  RECYLE_SET_CHANGE: 'RECYLE_SET_CHANGE',
  RECYCLE_EQUIP_CLOSE: 'RECYCLE_EQUIP_CLOSE',
  RECYCLE_SELECTED_CHANGE: 'RECYCLE_SELECTED_CHANGE',
  RECYCLE_EQUIP_CHANGE: 'RECYCLE_EQUIP_CHANGE',
  RECYCLE_SUCCESSFUL: 'RECYCLE_SUCCESSFUL',
  DONATE_EQUIP_ADD: 'DONATE_EQUIP_ADD',
  DONATE_EQUIP_DROP: 'DONATE_EQUIP_DROP',
  DONATE_EQUIP_REMOVE: 'DONATE_EQUIP_REMOVE',
  DONATE_EQUIP_CANCLE: 'DONATE_EQUIP_CANCLE',
  DONATE_EQUIP_CLEAR: 'DONATE_EQUIP_CLEAR',
  KEY_DOWN: 'KEY_DOWN',
  SKILL_LOCKBYVALUE: 'SKILL_LOCKBYVALUE',
  /** The player has accepted a task: its record, and its row. */
  TASK_ADD: 'TASK_ADD',
  /** The mark above an NPC may have changed: his id, and the status of the task that ends there. */
  FRESH_NPC_FLAG: 'FRESH_NPC_FLAG',
  /** A task of the battle pass (战令) has changed or ended: its id. */
  CHAO_JI_ZHANLING_TASK_REFRESH: 'CHAO_JI_ZHANLING_TASK_REFRESH',
  /** A goal of the server's first week has changed or ended: its id. */
  SEVENDAYBEGOD_TASK_REFRESH: 'SEVENDAYBEGOD_TASK_REFRESH',
  /** The rows of buttons at the top of the main screen unfold (true) or fold. */
  SHOW_TOPBTN: 'SHOW_TOPBTN',
  /** The tasks of a type can no longer be accepted. */
  TASK_REMOVE_BY_TYPE: 'TASK_REMOVE_BY_TYPE',
  /** A task has ended or was removed: its record, and again the record, or null if the design tables lack the task. */
  TASK_REMOVE: 'TASK_REMOVE',
  /** The progress or the status of a task has changed: its record, and whether the status is new. */
  TASK_CHANGE: 'TASK_CHANGE',
  /** A goal for the number of monsters killed in a day was handed in: its id. */
  TASK_KILL_CHANGE: 'TASK_KILL_CHANGE',
  /** The panel about the current map (its track) appears: its `PANEL_ID`. */
  ADD_TRACK: 'ADD_TRACK',
  /** The panel about the last map disappears: its `PANEL_ID`. */
  REMOVE_TRACK: 'REMOVE_TRACK',
  MAIL_UPDATEVIEW: 'MAIL_UPDATEVIEW',
  FRIEND_UPDATE: 'FRIEND_UPDATE',
  FRIEND_APPLY_UPDATE: 'FRIEND_APPLY_UPDATE',
  TEAM_UPDATE: 'TEAM_UPDATE',
  TEAM_APPLY: 'TEAM_APPLY',
  CHAT_CHANNEL_CHANGE: 'CHAT_CHANNEL_CHANGE',
  FRIEND_ONLINE: 'FRIEND_ONLINE',
  CHAT_MSG_UPDATE: 'CHAT_MSG_UPDATE',
  CHAT_MSG_DELETE: 'CHAT_MSG_DELETE',
  CHAT_SEND_MSG: 'CHAT_SEND_MSG',
  CHAT_SEND_TARGET: 'CHAT_SEND_TARGET',
  HONGBAO_RECYCLE_EQUIP: 'HONGBAO_RECYCLE_EQUIP',
  /** A new day has begun by the server's clock. The `newDay` hooks of features have run before. */
  DAY_UPDATE: 'DAY_UPDATE',
  /** The server has set the player's attack mode. `PK_RELATION_CHANGE` follows. */
  PKMODE_CHANGE: 'PKMODE_CHANGE',
  CHIBANG_LV_UP: 'CHIBANG_LV_UP',
  CHIBANG_HUANHUA: 'CHIBANG_HUANHUA',
  CHIBANG_JH: 'CHIBANG_JH',
  CHIBANG_FETTERS: 'CHIBANG_FETTERS',
  FABAO_LV_UP: 'FABAO_LV_UP',
  FABAO_HUANHUA: 'FABAO_HUANHUA',
  FABAO_JH: 'FABAO_JH',
  FABAO_FETTERS: 'FABAO_FETTERS',
  CLOTHESPRESSTRANSFORM_JH: 'CLOTHESPRESSTRANSFORM_JH',
  CLOTHESPRESSTRANSFORM_HH: 'CLOTHESPRESSTRANSFORM_HH',
  GUANGHUAN_LV_UP: 'GUANGHUAN_LV_UP',
  GUANGHUAN_HUANHUA: 'GUANGHUAN_HUANHUA',
  CLOTHESPRESSPET_JH: 'CLOTHESPRESSPET_JH',
  CLOTHESPRESSPET_HH: 'CLOTHESPRESSPET_HH',
  VIP_GET_REWARD_SUC: 'VIP_GET_REWARD_SUC',
  /** The status of an activity may have changed, such as a reward to claim: its id, and an `ACTIVE_STATUS`. */
  ACTIVE_STATUS_CHANGE: 'ACTIVE_STATUS_CHANGE',
  /** The hints about what the player can improve (提升) have changed. */
  TISHENG_LIST_CHANGE: 'TISHENG_LIST_CHANGE',
  /** Another name for `ACTIVE_TIMEOVER`. */
  ACTIVE_TIME_OVER: 'ACTIVE_TIMEOVER',
  ACTIVE_CHANGE: 'ACTIVE_CHANGE',
  ACTIVE_OPEN_CHANGE: 'ACTIVE_OPEN_CHANGE',
  ACTIVE_LOCAL_STATUS_REFRESH: 'ACTIVE_LOCAL_STATUS_REFRESH',
  /** The limited offer for the first payment starts: the ms for which it lasts. It ends if they are not above 0. */
  EVENT_FIRSTRECHARGE_TIME: 'EVENT_FIRSTRECHARGE_TIME',
  ACTIVE_UPDATE_PANEL: 'ACTIVE_UPDATE_PANEL',
  SHENCHONG_STATUS_INIT: 'SHENCHONG_STATUS_INIT',
  /** A red dot has appeared or disappeared. */
  RED_POINT_CHANGE: 'RED_POINT_CHANGE',
  /** The time of an activity is over: its id. */
  ACTIVE_TIMEOVER: 'ACTIVE_TIMEOVER',
  DECOMPOSE_ITEMS: 'DECOMPOSE_ITEMS',
  FASHION_CHANGE: 'FASHION_CHANGE',
  FASHION_JLLV_CHANGE: 'FASHION_JLLV_CHANGE',
  FASHION_STAR_CHANGE: 'FASHION_STAR_CHANGE',
  TITLE_STAR_CHANGE: 'TITLE_STAR_CHANGE',
  LONGMIAN_LV_CHANGE: 'LONGMIAN_LV_CHANGE',
  RECHARGE_INFO_REFRESH: 'RECHARGE_INFO_REFRESH',
  /** A payment for a recharge or a gift was successful. */
  RECHARGE_SUCCESS: 'RECHARGE_SUCCESS',
  CHANGE_TARGET: 'CHANGE_TARGET',
  TUJIAN_SHEHUN_CANUSE: 'TUJIAN_SHEHUN_CANUSE',
  REDDOT_HBR_CHANGE: 'REDDOT_HBR_CHANGE',
  ZUANSHI_DUIHUAN: 'ZUANSHI_DUIHUAN',
  YUANSHEN_UPGRADE: 'YUANSHEN_UPGRADE',
  XUANBING_UPGRADE: 'XUANBING_UPGRADE',
  ZHANDUN_UPGRADE: 'ZHANDUN_UPGRADE',
  YUXI_UPGRADE: 'YUXI_UPGRADE',
  LONGHUN_UPGRADE: 'LONGHUN_UPGRADE',
  /** The page was hidden (true) or is shown again (false). */
  GAME_WIN_CHANGE: 'GAME_WIN_CHANGE',
  MODEL_CLICK_PART: 'MODEL_CLICK_PART',
  PARTNER_CHANGE: 'PARTNER_CHANGE',
  PARTNER_CHANGE_ATTACK: 'PARTNER_CHANGE_ATTACK',
  PARTNER_CHANGE_HETI: 'PARTNER_CHANGE_HETI',
  PARTNER_UPGRADE: 'PARTNER_UPGRADE',
  PARTNER_ACTIVE_STATUS_CHANGE: 'PARTNER_ACTIVE_STATUS_CHANGE',
  SHOW_VIP_PROGRESS: 'SHOW_VIP_PROGRESS',
  /** A tooltip has to close: its `PANEL_ID`. */
  CLOSE_TIPS: 'CLOSE_TIPS',
  STALL_UPDATE: 'STALL_UPDATE',
  AUCTION_CHANGED: 'AUCTION_CHANGED',
  SHENQUAN_CHANGE: 'SHENQUAN_CHANGE',
  XIANQI_CHANG: 'XIANQI_CHANG',
  GODEQUIP_SELECT: 'GODEQUIP_SELECT',
  CHAOZHI_GIFT_CHANGE: 'CHAOZHI_GIFT_CHANGE',
  NTGM_LV_CHANGE: 'NTGM_LV_CHANGE',
  CHAO_JI_ZHANLING: 'CHAO_JI_ZHANLING',
  HE_FU_ZHANLING: 'HE_FU_ZHANLING',
  SEVENDAYBEGOD: 'SEVENDAYBEGOD',
  NEW_EVERY_DAY_RECHARGE: 'NEW_EVERY_DAY_RECHARGE',
  BATTLE_INFO_CHANGE: 'BATTLE_INFO_CHANGE',
  OPEN_BATTLE_RULE_VIEW: 'OPEN_BATTLE_RULE_VIEW',
  OPEN_FIFTY_REWARD_VIEW: 'OPEN_FIFTY_REWARD_VIEW',
  BATTLE_RANK_INFO_CHANGE: 'BATTLE_RANK_INFO_CHANGE',
  REFRE_BATTLE_REWARD_LIST: 'REFRE_BATTLE_REWARD_LIST',
  REFRE_BATTLE_RANK_LIST: 'REFRE_BATTLE_RANK_LIST',
  BATTLE_3V3_INFO_CHANGE: 'BATTLE_3V3_INFO_CHANGE',
  BATTLE_3V3_TRACK_CHANGE: 'BATTLE_3V3_TRACK_CHANGE',
  BATTLE_3V3_TEAM_INVITE: 'BATTLE_3V3_TEAM_INVITE',
  BATTLE_3V3_RANK_LIST: 'BATTLE_3V3_RANK_LIST',
  BATTLE_3V3_MATCH_CHANGE: 'BATTLE_3V3_MATCH_CHANGE',
  JINENG_GIFT_CHANGE: 'JINENG_GIFT_CHANGE',
  /** The message log has a new line. */
  MAIN_FLOAT_TEXT: 'MAIN_FLOAT_TEXT',
  CLEAN_FLOAT_QUEUE: 'CLEAN_FLOAT_QUEUE',
  INIT_ITEM_INFO: 'INIT_ITEM_INFO',
  EVENT_XIANSHIJINGXI: 'EVENT_XIANSHIJINGXI',
  EVENT_ANQIFULI: 'EVENT_ANQIFULI',
  EVENT_XIANSHIJINGXI_REDNODE: 'EVENT_XIANSHIJINGXI_REDNODE',
  EVENT_TIANMINGBAOXIA: 'EVENT_TIANMINGBAOXIA',
  UPDATE_FAMILYZJL: 'UPDATE_FAMILYZJL',
  UPDATE_SDFL_CHOUJIANG: 'UPDATE_SDFL_CHOUJIANG',
  UPDATE_SDFL: 'UPDATE_SDFL',
  UPDATE_REBATE: 'UPDATE_REBATE',
  LongNianShiLian: 'LongNianShiLian',
  LIE_MING_OPEN_VIEW: 'LIE_MING_OPEN_VIEW',
  LIE_MING_TAB_CHANGE: 'LIE_MING_TAB_CHANGE',
  LIE_MING_EQUIP_VIEW_CHANGE: 'LIE_MING_EQUIP_VIEW_CHANGE',
  PUT_ON_LIEMING_EQUIP: 'PUT_ON_LIEMING_EQUIP',
  LIVE_HELP_UPDATE_DATA: 'LIVE_HELP_UPDATE_DATA',
  LIVE_HELP_SEND_TARGET: 'LIVE_HELP_SEND_TARGET',
  LIVE_HELP_DATA_ADD: 'LIVE_HELP_DATA_ADD',
  LIVE_HELP_FIND_PLAYER: 'LIVE_HELP_FIND_PLAYER',
  REFRESH_JUBAOPEN_INFO: 'REFRESH_JUBAOPEN_INFO',
  REFRESH_KUAFU_ROOM_INFO: 'REFRESH_KUAFU_ROOM_INFO',
  REFRESH_KUAFU_ROOM_LIST: 'REFRESH_KUAFU_ROOM_LIST',
  TOVRELXINGYUNXING_UPDATE: 'TOVRELXINGYUNXING_UPDATE',
  EVENT_SKILL_ADD_OR_REMOVE: 'EVENT_SKILL_ADD_OR_REMOVE',
  TU_JIAN_LV_CHANGE: 'TU_JIAN_LV_CHANGE',
  TU_JIAN_QIANGHUA_CHANGE: 'TU_JIAN_QIANGHUA_CHANGE',
  TU_LIAN_HUA_INFO: 'TU_LIAN_HUA_INFO',
  XINGXIU_ADD_EQUIP: 'XINGXIU_ADD_EQUIP',
  EVENT_BAOSHI_KAIKONG: 'EVENT_BAOSHI_KAIKONG',
  EVENT_BAOSHI_UPLVSEND: 'EVENT_BAOSHI_UPLVSEND',
  ZUJI_UPLV: 'ZUJI_UPLV',
  ZUJI_HUANHUA: 'ZUJI_HUANHUA',
  EQUIP_TOUBAO: 'EQUIP_TOUBAO',
  WORLD_BOSS_INFO_CHANGE: 'WORLD_BOSS_INFO_CHANGE',
  WORLD_BOSS_RANK_INFO: 'WORLD_BOSS_RANK_INFO',
  /** The countdown of the limited offer for the first payment has changed. */
  FIRSTRECHARGER_TIME_CHANGE: 'FIRSTRECHARGER_TIME_CHANGE',
  HUOBA_FLY_END: 'HUOBA_FLY_END',
  AUCTION_SEARCH: 'AUCTION_SEARCH',
  AUCTION_BUY_RESP: 'AUCTION_BUY_RESP',
  AUCTION_JINGPAILIST: 'AUCTION_JINGPAILIST',
  AUCTION_JINGPAI: 'AUCTION_JINGPAI',
  AUCTION_JINGPAICHANGE: 'AUCTION_JINGPAICHANGE',
  /** Nothing emits this event, and it has no key of its own. */
  AUCTION_MYLIST: '',
  AUCTION_SKIP_SHANGJIA: 'AUCTION_SKIP_SHANGJIA',
  SHENG_SHOU_CHANGE: 'SHENG_SHOU_CHANGE',
  OLD_SHENBING_REFRESH: 'OLD_SHENBING_REFRESH',
  OLD_MOBING_REFRESH: 'OLD_MOBING_REFRESH',
  MIJING_TRACK_UPDATE: 'MIJING_TRACK_UPDATE',
  TIANGUAN_REFRESH: 'TIANGUAN_REFRESH',
  SKIP_VEREDI_VIEW: 'SKIP_VEREDI_VIEW',
  VEREDI_LEVEL_CHANGE: 'VEREDI_LEVEL_CHANGE',
  FEISHENG_LEVEL_CHANGE: 'FEISHENG_LEVEL_CHANGE',
  ANQI_LEVEL_CHANGE: 'ANQI_LEVEL_CHANGE',
  SHENHUN_LEVEL_CHANGE: 'SHENHUN_LEVEL_CHANGE',
  SKIP_VEREDI_PANEL: 'SKIP_VEREDI_PANEL',
  BAOJIAN_LEVEL_CHANGE: 'BAOJIAN_LEVEL_CHANGE',
  /** The window of an event shows another page: its activity. */
  SKIP_NEWYEAR_PANEL: 'SKIP_NEWYEAR_PANEL',
  JUMP_WEEK_ZHUANPAN_BUY_PANEL: 'JUMP_WEEK_ZHUANPAN_BUY_PANEL',
  QLZX_LEVEL_CHANGE: 'QLZX_LEVEL_CHANGE',
  TTT_REWARD_STATUS: 'TTT_REWARD_STATUS',
  ONLINE_REWARDS_CHANGE: 'ONLINE_REWARDS_CHANGE',
  /** The loading screen shows a message. */
  SHOW_LOADING_ALERT: 'SHOW_LOADING_ALERT',
} as const

export type EventType = (typeof EventType)[keyof typeof EventType]
