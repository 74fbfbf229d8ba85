/**
 * The names of the application events. A comment says when the event is emitted, and after a colon what its listeners
 * receive. Names without a comment are not in use, and some of the others have no listener yet. DEVELOPERS.md explains
 * the pinyin words.
 *
 * The values are the keys on the event bus. Two pairs of names share a value, and mean the same event: `SET_CHANGE` and
 * `USER_SETTING_CHANGE`, `ACTIVE_TIMEOVER` and `ACTIVE_TIME_OVER`.
 */
export const EventType = {
  /** The player has gained an attribute by killing monsters. The gain flies over the screen. */
  FLY_TULONG: 'FLY_TULONG',
  /** A second is over, and `GameAPI.curFps` has its frames. */
  UPDATE_FPS: 'UPDATE_FPS',
  /** The list of possible targets opens (1) or closes (0). */
  CHANGE_TARGET_LIST: 'CHANGE_TARGET_LIST',
  CHANGE_TARGET_TAB: 'CHANGE_TARGET_TAB',
  /** The phone's shell has hidden the app (true) or shows it again (false). */
  BACKGROUND_CHANGE: 'BACKGROUND_CHANGE',
  HOT_ENTER: 'HOT_ENTER',
  HOT_NEED_UPDATE: 'HOT_NEED_UPDATE',
  /** The progress of an update of the client: the loaded and all bytes. A total of 0 hides the bar. */
  HOT_UPDATE_PROGRESS: 'HOT_UPDATE_PROGRESS',
  /** An update of the client has failed: the reason. */
  HOT_FILE_UPDATE: 'HOT_FILE_UPDATE',
  HOT_SUCCESS_UPDATE: 'HOT_SUCCESS_UPDATE',
  /** The client is up to date, or its update has failed, so the login continues. */
  HOT_UPDATE_END: 'HOT_UPDATE_END',
  /** The installed version is known, or has changed. */
  HOT_REMOTE_VERSION: 'HOT_REMOTE_VERSION',
  /** A web page is to be shown over the whole screen: its address. */
  OPEN_FULL_WEBVIEW: 'OPEN_FULL_WEBVIEW',
  HOT_On_Progress: 'HotUpdate_Event_On_Progress',
  HOT_On_NeedUpdate: 'HotUpdate_Event_On_NeedUpdate',
  HOT_Finish_Update: 'HotUpdate_Event_Finish',
  HOT_On_ALREADY_UP_TO_DATE: 'HotUpdate_Event_On_ALREADY_UP_TO_DATE',
  HOT_On_Fail_Update: 'HotUpdate_Event_On_Fail_Update',
  /** The edition (channel) is known. */
  CHANGE_PID: 'CHANGE_PID',
  /** The phone was turned, so its notch is on another side. */
  CHANGE_ROTATION: 'CHANGE_ROTATION',
  /** The channel has signed the account in. */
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
  /** A message or question that is also shown before windows can be opened: its text, and what its buttons do. */
  MAIN_BEFOR_ERR: 'MAIN_BEFOR_ERR',
  /** A server was chosen: the last one, or the one that the login service names. */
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
  /** The player enters the world, and the main screen begins to load: the result, which is always 0. */
  ENTER_GAME: 'ENTER_GAME',
  /** A finger or mouse button was pressed anywhere: the touch. */
  MOUSE_DOWN_GLOBAL: 'MOUSE_DOWN_GLOBAL',
  /** All data of the player is known, but he is on no map yet: the result, which is always 0. */
  INIT_MANAGER: 'INIT_MANAGER',
  /** The main screen is open. Emitted once per login. */
  CLIENT_INIT_OVER: 'CLIENT_INIT_OVER',
  /** A panel has opened: its `PANEL_ID`. */
  OPEN_UI: 'OPEN_UI',
  /** A panel has closed: its `PANEL_ID`. */
  CLOSE_UI: 'CLOSE_UI',
  HIDE_SUBUI: 'HIDE_SUBUI',
  /** A player's title has changed. */
  TITLE_CHANGE: 'TITLE_CHANGE',
  /** The player's divine might (神威) has grown. */
  FENGHAO_UPGRADE: 'FENGHAO_UPGRADE',
  /** The player's items have changed: the changed stacks, or nothing if he has received a whole new list. */
  ITEM_CHANGE: 'ITEM_CHANGE',
  /** The count of the item in the open offer to use it may have changed. */
  ITEM_QUICKUSE_CHANGE: 'ITEM_QUICKUSE_CHANGE',
  /** The player wants to wear the piece that he has just composed: the id of its item. */
  ITEM_AUTO_USE_BY_COMPOSE: 'ITEM_AUTO_USE_BY_COMPOSE',
  /** Items were moved into the storage or out of it: the changes. */
  STORAGE_CHANGE: 'STORAGE_CHANGE',
  /** An item was used and cools down: its id, and the key of the cooldown that it shares with others. */
  ITEM_CD_CHANGE: 'ITEM_CD_CHANGE',
  PLAY_ITEM_FLY: 'PLAY_ITEM_FLY',
  /** The storage has another number of slots. */
  STORE_EXPAND: 'STORE_EXPAND',
  /** The bag has another number of slots. */
  PACKAGE_EXPAND: 'PACKAGE_EXPAND',
  /** The player has gained experience: how much. */
  PLAY_EXP_ANIMATION: 'PLAY_EXP_ANIMATION',
  /**
   * The player is on a map, which has been loaded: its id, and that of the last map. `MAP_LOADED` comes just before.
   */
  MAP_ENTER: 'MAP_ENTER',
  /** The cells of a map have been loaded, and the player has been put on one of them. */
  MAP_LOADED: 'MAP_LOADED',
  /** The map shakes, as by a heavy blow: after how many ms, and how often. */
  SHAKE_MAP: 'SHAKE_MAP',
  /** The map is drawn at another scale: the scale. */
  MAP_SCALE: 'MAP_SCALE',
  /** The player is on another kind of ground, or in another area: the area, and whether players may fight there. */
  LOGIC_STATE_CHANGE: 'LOGIC_STATE_CHANGE',
  /** The player is in another area of the map: whether players may fight there. */
  AREA_CHANGE: 'AREA_CHANGE',
  /** The player has crossed the border of an area: the id of what happens there. */
  AREA_EVENT_CHANGE: 'AREA_EVENT_CHANGE',
  /**
   * The player is on his way to a map, which may still have to be loaded: its id, and that of the last map, which may
   * be the same.
   */
  MAP_WILL_CHANGE: 'MAP_WILL_CHANGE',
  /** An action has ended. Emitted on the node of the player's figure. */
  ACTION_END: 'ACTION_END',
  /** A figure that the player can fight or select is there: its attributes. */
  ADD_ENEMY: 'ADD_ENEMY',
  /** An enemy is out of sight, or no longer an enemy: its id. */
  REMOVE_ENEMY: 'REMOVE_ENEMY',
  /** The player's attack mode has changed, and with it who is his enemy. */
  PK_RELATION_CHANGE: 'PK_RELATION_CHANGE',
  /** Attributes of the player have changed: their old and new values. */
  ATTR_CHANGE: 'ATTR_CHANGE',
  /** Monsters have come into sight: their ids. */
  ADD_MONSTER: 'ADD_MONSTER',
  /** Other players have come into sight: their ids. */
  ADD_PLAYER: 'ADD_PLAYER',
  /** A figure was removed from the map: its id. */
  REMOVE_CRITTER: 'REMOVE_CRITTER',
  ADD_DROP: 'ADD_DROP',
  /** Another figure has changed the player's life, or he was revived; only then with his id. */
  SELF_HURTED: 'SELF_HURTED',
  /** A skill, his own or another figure's, has changed the player's life. */
  SELF_SKILL_CB: 'SELF_SKILL_CB',
  /** A skill has changed the life of the selected figure: its id, and its life now. */
  HURTED: 'HURTED',
  /** A figure was revived: its id. */
  CRITTER_RELIVE: 'CRITTER_RELIVE',
  /** A figure's life or maximum life has changed: its id. */
  HP_CHANGE: 'HP_CHANGE',
  /** The player's level has changed: the old and the new one. */
  LEVEL_CHANGE: 'LEVEL_CHANGE',
  /** The player has another name. */
  NAME_CHANGE: 'NAME_CHANGE',
  /** A figure has died: its id. */
  CRITTER_DEAD: 'CRITTER_DEAD',
  /** An item lies on the ground, or is now free for everybody: its id. */
  DROP_ITEM_ADDED: 'DROP_ITEM_ADDED',
  /** The lasting effects on a figure have changed: its id. */
  UPDATE_BUFF: 'UPDATE_BUFF',
  /** Another player has a new name: his id, and the name to show. */
  OTHER_NAME_CHANGED: 'OTHER_NAME_CHANGED',
  /** A figure's mana or maximum mana has changed: its id. */
  MP_CHANGE: 'MP_CHANGE',
  ROLE_ATTR_LEVEL_CHANGE: 'ROLE_ATTR_LEVEL_CHANGE',
  /** Another player has hit this one: his figure. */
  PLAYER_ATTACK_SELF: 'PLAYER_ATTACK_SELF',
  /** A walk has ended: its goal, and its purpose (`MOVE_TYPE`). Emitted on the node of the player's figure. */
  AUTO_MOVE_END: 'AUTO_MOVE_END',
  /** An automatic walk, fight or collection has begun or ended: an `AUTO_STATE`. */
  AUTO_ROAD: 'AUTO_ROAD',
  /** A figure is on another cell: its id, and the cell. */
  CRITTER_POS_CHANGE: 'STOP_MOVE',
  /** A townsperson is out of sight, so his window closes: his id. */
  NPC_LEAVE_CLOSE: 'NPC_LEAVE_CLOSE',
  /** Another name for `SET_CHANGE`. */
  USER_SETTING_CHANGE: 'SET_CHANGE',
  /** The player has practised a skill. */
  SKILL_EXP_CHANGE: 'SKILL_EXP_CHANGE',
  /** A skill was used: its id, and for how many ms the others wait. With 0 it is ready again. */
  SKILL_CD: 'SKILL_CD',
  /** A skill has reached a level, which its full id in the message contains. */
  SKILL_LVUP: 'SKILL_LVUP',
  /** The player has got a skill, or a borrowed one has been taken back. */
  SKILL_CHANGE: 'SKILL_CHANGE',
  /** The player has learned a skill: its id without the level. */
  SKILL_NEW_ADD: 'SKILL_NEW_ADD',
  /** The slots of the quick bar or the default skill have changed. */
  REFRESH_QUICKCELL: 'REFRESH_QUICKCELL',
  /** The player has gained so much money that coins fly to his purse: the attribute, and the amount. */
  FLY_MONEY: 'FLY_MONEY',
  /** The player drags an item, so lists must not scroll. */
  SCROLL_DISABLE: 'SCROLL_DISABLE',
  /** The player has dropped the dragged item, so lists can scroll again. */
  SCROLL_ENABLE: 'SCROLL_ENABLE',
  /** A skill or item moves to another slot of the quick bar, so its old slot is emptied: its id. */
  QUICK_CELL_REMOVE: 'QUICK_CELL_REMOVE',
  /** A system has opened for the player: its row. */
  SYSTEM_OPEN: 'SYSTEM_OPEN',
  /** A system has closed for the player: its row. */
  SYSTEM_CLOSE: 'SYSTEM_CLOSE',
  /** The data of the player's guild has changed. */
  FAMILY_INFO: 'FAMILY_INFO',
  /** The player has another position in his guild. */
  FAMILY_JOB_CHANGE: 'FAMILY_JOB_CHANGE',
  /** The player's guild has another level. */
  FAMILY_LV_CHANGE: 'FAMILY_LV_CHANGE',
  /** The guilds that want to merge into the player's have changed. */
  HANG_HUI_HEBONG_APPLY_CHANGE: 'HANG_HUI_HEBONG_APPLY_CHANGE',
  /** The player has bought an item in the guild's shop: its id, and how often he has bought it so far. */
  GUILD_SHOPBUY_SUC: 'GUILD_SHOPBUY_SUC',
  /** Applications to the guild, or invitations to the player, have changed. */
  FAMILY_APPLY: 'FAMILY_APPLY',
  /** Whether there are red packets of the guild to open has changed. */
  FAMILY_RED_REWARD: 'FAMILY_RED_REWARD',
  /** The player's levels of the guild's skills were loaded. */
  FAMILY_SKILL_UPDATE: 'FAMILY_SKILL_UPDATE',
  /** The items in the guild's store have changed. */
  FAMILY_STORE_REFRESH: 'FAMILY_STORE_REFRESH',
  /** A shortcut button of the main screen appears or changes (1), or disappears (0). */
  SHORTCUT_UPDATE: 'SHORTCUT_UPDATE',
  /** The player has bought something in the shop. */
  SHOP_BUY_SUC: 'SHOP_BUY_SUC',
  /** How much of limited goods is left has changed. */
  SHOP_LIMIT_REFRESH: 'SHOP_LIMIT_REFRESH',
  /** A setting of the player has changed: its key and value. */
  SET_CHANGE: 'SET_CHANGE',
  /** The player has decided whether recycling keeps pieces for red packets. */
  HB_RECYLE_SET_CHANGE: 'HB_RECYLE_SET_CHANGE',
  /** The player has switched automatic recycling on or off. */
  RECYLE_SET_CHANGE: 'RECYLE_SET_CHANGE',
  RECYCLE_EQUIP_CLOSE: 'RECYCLE_EQUIP_CLOSE',
  /** The player has chosen a kind of pieces for recycling, or rejected it. */
  RECYCLE_SELECTED_CHANGE: 'RECYCLE_SELECTED_CHANGE',
  RECYCLE_EQUIP_CHANGE: 'RECYCLE_EQUIP_CHANGE',
  /** Items were recycled. */
  RECYCLE_SUCCESSFUL: 'RECYCLE_SUCCESSFUL',
  DONATE_EQUIP_ADD: 'DONATE_EQUIP_ADD',
  DONATE_EQUIP_DROP: 'DONATE_EQUIP_DROP',
  DONATE_EQUIP_REMOVE: 'DONATE_EQUIP_REMOVE',
  DONATE_EQUIP_CANCLE: 'DONATE_EQUIP_CANCLE',
  DONATE_EQUIP_CLEAR: 'DONATE_EQUIP_CLEAR',
  /** A key was pressed: its number (`keyCodeOf`). */
  KEY_DOWN: 'KEY_DOWN',
  /**
   * The player can't press his skills any more, and automatic fights use one of a few: these few. Without any, the lock
   * ends. Nothing emits it yet.
   */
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
  /** The list of mails has changed. */
  MAIL_UPDATEVIEW: 'MAIL_UPDATEVIEW',
  /** The lists of friends, enemies, ignored players or recent contacts have changed. */
  FRIEND_UPDATE: 'FRIEND_UPDATE',
  /** The open friend requests have changed. */
  FRIEND_APPLY_UPDATE: 'FRIEND_APPLY_UPDATE',
  /** The members of the team, their positions or their life have changed. */
  TEAM_UPDATE: 'TEAM_UPDATE',
  /** The open applications to the player's team, or invitations to other teams, have changed. */
  TEAM_APPLY: 'TEAM_APPLY',
  CHAT_CHANNEL_CHANGE: 'CHAT_CHANNEL_CHANGE',
  /** A contact has come online or gone offline. */
  FRIEND_ONLINE: 'FRIEND_ONLINE',
  /** A line was added to the chat. */
  CHAT_MSG_UPDATE: 'CHAT_MSG_UPDATE',
  /** The lines of a player were removed from the chat. */
  CHAT_MSG_DELETE: 'CHAT_MSG_DELETE',
  /** The player has chosen an emote, by its number, or an item for his line in the chat. */
  CHAT_SEND_MSG: 'CHAT_SEND_MSG',
  /** The player has chosen the partner of a private chat. */
  CHAT_SEND_TARGET: 'CHAT_SEND_TARGET',
  /** The player has claimed a red packet for recycled equipment: the id of the offer. */
  HONGBAO_RECYCLE_EQUIP: 'HONGBAO_RECYCLE_EQUIP',
  /** A new day has begun by the server's clock. The `newDay` hooks of features have run before. */
  DAY_UPDATE: 'DAY_UPDATE',
  /** The server has set the player's attack mode. `PK_RELATION_CHANGE` follows. */
  PKMODE_CHANGE: 'PKMODE_CHANGE',
  /** The wings (翅膀) have gained a star. */
  CHIBANG_LV_UP: 'CHIBANG_LV_UP',
  /** The player has chosen a look for his wings, or the server has refused it. */
  CHIBANG_HUANHUA: 'CHIBANG_HUANHUA',
  /** The player has gained a skin for his wings. */
  CHIBANG_JH: 'CHIBANG_JH',
  /** A member of a bond of wings was unlocked or raised. */
  CHIBANG_FETTERS: 'CHIBANG_FETTERS',
  /** The treasure (法宝) has gained a star. */
  FABAO_LV_UP: 'FABAO_LV_UP',
  /** The player has chosen a look for his treasure, or the server has refused it. */
  FABAO_HUANHUA: 'FABAO_HUANHUA',
  /** The player has gained a skin for his treasure. */
  FABAO_JH: 'FABAO_JH',
  /** A member of a bond of treasures was unlocked or raised. */
  FABAO_FETTERS: 'FABAO_FETTERS',
  /** The player has gained a shape (化形). */
  CLOTHESPRESSTRANSFORM_JH: 'CLOTHESPRESSTRANSFORM_JH',
  /** The player has taken on a shape, or ended it. */
  CLOTHESPRESSTRANSFORM_HH: 'CLOTHESPRESSTRANSFORM_HH',
  /** The halo (光环) has gained a star. */
  GUANGHUAN_LV_UP: 'GUANGHUAN_LV_UP',
  /** The player has chosen the halo of another tier. */
  GUANGHUAN_HUANHUA: 'GUANGHUAN_HUANHUA',
  /** The player has gained a pet (跟宠), or the time of one has changed or is over. */
  CLOTHESPRESSPET_JH: 'CLOTHESPRESSPET_JH',
  /** Another pet follows the player, or none. */
  CLOTHESPRESSPET_HH: 'CLOTHESPRESSPET_HH',
  /** The player has claimed the reward of a VIP level. */
  VIP_GET_REWARD_SUC: 'VIP_GET_REWARD_SUC',
  /** The status of an activity may have changed, such as a reward to claim: its id, and an `ACTIVE_STATUS`. */
  ACTIVE_STATUS_CHANGE: 'ACTIVE_STATUS_CHANGE',
  /** The hints about what the player can improve (提升) have changed. */
  TISHENG_LIST_CHANGE: 'TISHENG_LIST_CHANGE',
  /** Another name for `ACTIVE_TIMEOVER`. */
  ACTIVE_TIME_OVER: 'ACTIVE_TIMEOVER',
  /** An activity has begun: the hall to which it belongs. */
  ACTIVE_CHANGE: 'ACTIVE_CHANGE',
  ACTIVE_OPEN_CHANGE: 'ACTIVE_OPEN_CHANGE',
  /** The player has looked at something in the window of a system, so its red dot may go out. */
  ACTIVE_LOCAL_STATUS_REFRESH: 'ACTIVE_LOCAL_STATUS_REFRESH',
  /** The limited offer for the first payment starts: the ms for which it lasts. It ends if they are not above 0. */
  EVENT_FIRSTRECHARGE_TIME: 'EVENT_FIRSTRECHARGE_TIME',
  /** The server has switched an activity on or off. */
  ACTIVE_UPDATE_PANEL: 'ACTIVE_UPDATE_PANEL',
  SHENCHONG_STATUS_INIT: 'SHENCHONG_STATUS_INIT',
  /** A red dot has appeared or disappeared: its id, and whether it is shown. */
  RED_POINT_CHANGE: 'RED_POINT_CHANGE',
  /** The time of an activity is over: its id. */
  ACTIVE_TIMEOVER: 'ACTIVE_TIMEOVER',
  /** Saving the settings has decomposed some pieces at once: how many. */
  DECOMPOSE_ITEMS: 'DECOMPOSE_ITEMS',
  /** The player has gained or lost a fashion (时装, 幻武). */
  FASHION_CHANGE: 'FASHION_CHANGE',
  FASHION_JLLV_CHANGE: 'FASHION_JLLV_CHANGE',
  /** A fashion has gained a star. */
  FASHION_STAR_CHANGE: 'FASHION_STAR_CHANGE',
  /** A title has gained a star. */
  TITLE_STAR_CHANGE: 'TITLE_STAR_CHANGE',
  /** A player's crown (冠冕) has another level. */
  LONGMIAN_LV_CHANGE: 'LONGMIAN_LV_CHANGE',
  /** The list of what the player has bought for money has arrived. */
  RECHARGE_INFO_REFRESH: 'RECHARGE_INFO_REFRESH',
  /** A payment for a recharge or a gift was successful. */
  RECHARGE_SUCCESS: 'RECHARGE_SUCCESS',
  /** The player has another target, or none. */
  CHANGE_TARGET: 'CHANGE_TARGET',
  /** Whether the soul of the target can be captured has changed. */
  TUJIAN_SHEHUN_CANUSE: 'TUJIAN_SHEHUN_CANUSE',
  /** A player has claimed a red packet for recycled equipment: the id of the offer, or '' if all may have changed. */
  REDDOT_HBR_CHANGE: 'REDDOT_HBR_CHANGE',
  /** The number of exchanges for charms (灵符) that the player has made has changed. */
  ZUANSHI_DUIHUAN: 'ZUANSHI_DUIHUAN',
  /** The primal spirit (元神) has grown: the level before. */
  YUANSHEN_UPGRADE: 'YUANSHEN_UPGRADE',
  /** The mystic blade (玄兵) has grown: the level before. */
  XUANBING_UPGRADE: 'XUANBING_UPGRADE',
  /** The battle shield (战盾) has grown: the level before. */
  ZHANDUN_UPGRADE: 'ZHANDUN_UPGRADE',
  /** The jade seal (玉玺) has grown: the level before. */
  YUXI_UPGRADE: 'YUXI_UPGRADE',
  /** The dragon soul (龙魂) has grown: the level before. */
  LONGHUN_UPGRADE: 'LONGHUN_UPGRADE',
  /** The page was hidden (true) or is shown again (false). */
  GAME_WIN_CHANGE: 'GAME_WIN_CHANGE',
  /** A piece on the figure in a window was tapped: its container and slot, and whether twice. */
  MODEL_CLICK_PART: 'MODEL_CLICK_PART',
  /** The partner (伙伴), its level or its skins have changed. */
  PARTNER_CHANGE: 'PARTNER_CHANGE',
  /** The partner has another way to attack. */
  PARTNER_CHANGE_ATTACK: 'PARTNER_CHANGE_ATTACK',
  /** The partner is new, has fused with the player (合体), or is on the map again. */
  PARTNER_CHANGE_HETI: 'PARTNER_CHANGE_HETI',
  /** The partner or one of its skins has another level. */
  PARTNER_UPGRADE: 'PARTNER_UPGRADE',
  /** The call of the first partner has begun or ended. */
  PARTNER_ACTIVE_STATUS_CHANGE: 'PARTNER_ACTIVE_STATUS_CHANGE',
  /** The player shows or hides the box with his progress to the next VIP level. */
  SHOW_VIP_PROGRESS: 'SHOW_VIP_PROGRESS',
  /** A tooltip has to close: its `PANEL_ID`. */
  CLOSE_TIPS: 'CLOSE_TIPS',
  /** A stall was set up or closed. */
  STALL_UPDATE: 'STALL_UPDATE',
  /** The player has bought, sold or bid at the auction, so open lists have to be reloaded. */
  AUCTION_CHANGED: 'AUCTION_CHANGED',
  /** A regalia of divine authority (神权) was unlocked ("level") or raised ("star"). */
  SHENQUAN_CHANGE: 'SHENQUAN_CHANGE',
  /** An immortal artifact (仙器) was awakened or raised by a star. */
  XIANQI_CHANG: 'XIANQI_CHANG',
  /** The player has chosen a blueprint or an additional material for godly gear, or removed it. */
  GODEQUIP_SELECT: 'GODEQUIP_SELECT',
  /** The player has claimed a gift for the total of his recharges. */
  CHAOZHI_GIFT_CHANGE: 'CHAOZHI_GIFT_CHANGE',
  /** An attempt to raise a palace of fate (逆天改命) has ended. */
  NTGM_LV_CHANGE: 'NTGM_LV_CHANGE',
  /** The state of the battle pass of a new server has changed; null if the pass is over. */
  CHAO_JI_ZHANLING: 'CHAO_JI_ZHANLING',
  /** The state of the battle pass after a merge has changed; null if the pass is over. */
  HE_FU_ZHANLING: 'HE_FU_ZHANLING',
  /** The state of the goals of the server's first week has changed. */
  SEVENDAYBEGOD: 'SEVENDAYBEGOD',
  /** The state of the daily sponsorship (每日赞助) has changed. */
  NEW_EVERY_DAY_RECHARGE: 'NEW_EVERY_DAY_RECHARGE',
  /** The state of the arenas has arrived. */
  BATTLE_INFO_CHANGE: 'BATTLE_INFO_CHANGE',
  /** The player wants to read the rules of an arena: its `BATTLE_TYPE`. */
  OPEN_BATTLE_RULE_VIEW: 'OPEN_BATTLE_RULE_VIEW',
  /** The player wants to see the prizes of the great battle (巅峰之战), and its last winner. */
  OPEN_FIFTY_REWARD_VIEW: 'OPEN_FIFTY_REWARD_VIEW',
  /** The standings of the contest on this map have arrived. */
  BATTLE_RANK_INFO_CHANGE: 'BATTLE_RANK_INFO_CHANGE',
  /** The player has claimed a prize of an arena. */
  REFRE_BATTLE_REWARD_LIST: 'REFRE_BATTLE_REWARD_LIST',
  /** The ranking of an arena has arrived. */
  REFRE_BATTLE_RANK_LIST: 'REFRE_BATTLE_RANK_LIST',
  /** The player's league and team for three against three have arrived. */
  BATTLE_3V3_INFO_CHANGE: 'BATTLE_3V3_INFO_CHANGE',
  /** The state of the running fight of three against three has arrived. */
  BATTLE_3V3_TRACK_CHANGE: 'BATTLE_3V3_TRACK_CHANGE',
  BATTLE_3V3_TEAM_INVITE: 'BATTLE_3V3_TEAM_INVITE',
  /** The ranking of three against three has arrived. */
  BATTLE_3V3_RANK_LIST: 'BATTLE_3V3_RANK_LIST',
  /** The player's team has signed up for a fight of three against three, or returns to it. */
  BATTLE_3V3_MATCH_CHANGE: 'BATTLE_3V3_MATCH_CHANGE',
  /** The gift with a skill is sold out. */
  JINENG_GIFT_CHANGE: 'JINENG_GIFT_CHANGE',
  /** The message log has a new line: its text. */
  MAIN_FLOAT_TEXT: 'MAIN_FLOAT_TEXT',
  /** The player is on the way to a map, so lines that wait to be shown are dropped. */
  CLEAN_FLOAT_QUEUE: 'CLEAN_FLOAT_QUEUE',
  /** The whole list of the bag has arrived. */
  INIT_ITEM_INFO: 'INIT_ITEM_INFO',
  /** The list of surprise offers (限时惊喜) has changed. */
  EVENT_XIANSHIJINGXI: 'EVENT_XIANSHIJINGXI',
  /** The current offer of hidden weapons (暗器) has changed. */
  EVENT_ANQIFULI: 'EVENT_ANQIFULI',
  EVENT_XIANSHIJINGXI_REDNODE: 'EVENT_XIANSHIJINGXI_REDNODE',
  /** The state of the fated box (天命宝匣) has arrived. */
  EVENT_TIANMINGBAOXIA: 'EVENT_TIANMINGBAOXIA',
  /** The calls of the guild that the player can answer have changed. */
  UPDATE_FAMILYZJL: 'UPDATE_FAMILYZJL',
  /** A sealed box (福利解封) was opened: its number. */
  UPDATE_SDFL_CHOUJIANG: 'UPDATE_SDFL_CHOUJIANG',
  /** The state of the sealed boxes (福利解封) has arrived. */
  UPDATE_SDFL: 'UPDATE_SDFL',
  /** The state of the festival's rebate (返利) has arrived. */
  UPDATE_REBATE: 'UPDATE_REBATE',
  /** The state of the new year's trials has changed. */
  LongNianShiLian: 'LongNianShiLian',
  /** Another tab of the window for fate hunting (猎命) opens: by default the first. */
  LIE_MING_OPEN_VIEW: 'LIE_MING_OPEN_VIEW',
  /** The page of the fate hunt is hidden. */
  LIE_MING_TAB_CHANGE: 'LIE_MING_TAB_CHANGE',
  /** A slot for destinies (命格) was opened. */
  LIE_MING_EQUIP_VIEW_CHANGE: 'LIE_MING_EQUIP_VIEW_CHANGE',
  /** The player wants to wear a destiny (命格): its item. */
  PUT_ON_LIEMING_EQUIP: 'PUT_ON_LIEMING_EQUIP',
  /** The whole list of the rewards that streamers have given today has arrived. */
  LIVE_HELP_UPDATE_DATA: 'LIVE_HELP_UPDATE_DATA',
  /** The streamer has chosen the player who gets a reward. */
  LIVE_HELP_SEND_TARGET: 'LIVE_HELP_SEND_TARGET',
  /** A player has got a reward from a streamer. */
  LIVE_HELP_DATA_ADD: 'LIVE_HELP_DATA_ADD',
  LIVE_HELP_FIND_PLAYER: 'LIVE_HELP_FIND_PLAYER',
  /** The state of the treasure bowl (聚宝盆) has arrived. */
  REFRESH_JUBAOPEN_INFO: 'REFRESH_JUBAOPEN_INFO',
  /** The player's room for a cross-server dungeon has changed, or he has left it. */
  REFRESH_KUAFU_ROOM_INFO: 'REFRESH_KUAFU_ROOM_INFO',
  /** The list of the rooms for cross-server dungeons has arrived. */
  REFRESH_KUAFU_ROOM_LIST: 'REFRESH_KUAFU_ROOM_LIST',
  /** The status of the title for having all three sponsorships has changed. */
  TOVRELXINGYUNXING_UPDATE: 'TOVRELXINGYUNXING_UPDATE',
  EVENT_SKILL_ADD_OR_REMOVE: 'EVENT_SKILL_ADD_OR_REMOVE',
  /** A card of the codex (图鉴) has a new level. */
  TU_JIAN_LV_CHANGE: 'TU_JIAN_LV_CHANGE',
  /** A card of the codex was strengthened. */
  TU_JIAN_QIANGHUA_CHANGE: 'TU_JIAN_QIANGHUA_CHANGE',
  /** New data about the refining of souls has arrived. */
  TU_LIAN_HUA_INFO: 'TU_LIAN_HUA_INFO',
  /** The player has chosen the material for recasting a piece of a constellation (星宿). */
  XINGXIU_ADD_EQUIP: 'XINGXIU_ADD_EQUIP',
  /** A hole for a gem was opened. */
  EVENT_BAOSHI_KAIKONG: 'EVENT_BAOSHI_KAIKONG',
  /** The player has confirmed that the chosen gem is raised, and can pay for it. */
  EVENT_BAOSHI_UPLVSEND: 'EVENT_BAOSHI_UPLVSEND',
  /** The footprints (足迹) have gained a star. */
  ZUJI_UPLV: 'ZUJI_UPLV',
  /** The player has chosen the footprints of another tier. */
  ZUJI_HUANHUA: 'ZUJI_HUANHUA',
  /** The insurance of a piece of equipment has changed. */
  EQUIP_TOUBAO: 'EQUIP_TOUBAO',
  /** The state of the fight against the world boss has arrived. */
  WORLD_BOSS_INFO_CHANGE: 'WORLD_BOSS_INFO_CHANGE',
  /** The rewards for the ranks against the world boss have arrived. */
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
  /** The holy beasts (圣兽) have another level or more experience. */
  SHENG_SHOU_CHANGE: 'SHENG_SHOU_CHANGE',
  /** A divine weapon of the old kind (神兵) has changed. */
  OLD_SHENBING_REFRESH: 'OLD_SHENBING_REFRESH',
  /** A demonic weapon of the old kind (魔兵) has changed. */
  OLD_MOBING_REFRESH: 'OLD_MOBING_REFRESH',
  /** The player's score in the secret realm of bosses (BOSS秘境) has arrived. */
  MIJING_TRACK_UPDATE: 'MIJING_TRACK_UPDATE',
  /** The player has reached another floor of the trial tower. */
  TIANGUAN_REFRESH: 'TIANGUAN_REFRESH',
  /** Another tab of the preview of gods and demons (神魔) opens: its number. */
  SKIP_VEREDI_VIEW: 'SKIP_VEREDI_VIEW',
  /** The player has reached another land of gods and demons (神魔). */
  VEREDI_LEVEL_CHANGE: 'VEREDI_LEVEL_CHANGE',
  FEISHENG_LEVEL_CHANGE: 'FEISHENG_LEVEL_CHANGE',
  ANQI_LEVEL_CHANGE: 'ANQI_LEVEL_CHANGE',
  SHENHUN_LEVEL_CHANGE: 'SHENHUN_LEVEL_CHANGE',
  /** Another tab of the window of gods and demons (神魔) opens: its number. */
  SKIP_VEREDI_PANEL: 'SKIP_VEREDI_PANEL',
  /** A mirror (神魔宝鉴) has a new level. */
  BAOJIAN_LEVEL_CHANGE: 'BAOJIAN_LEVEL_CHANGE',
  /** The window of an event shows another page: its activity. */
  SKIP_NEWYEAR_PANEL: 'SKIP_NEWYEAR_PANEL',
  /** The window of activities shows the shop for the tickets of a wheel: its activity. */
  JUMP_WEEK_ZHUANPAN_BUY_PANEL: 'JUMP_WEEK_ZHUANPAN_BUY_PANEL',
  /** The heart of the spirits (器灵之心) has a new level. */
  QLZX_LEVEL_CHANGE: 'QLZX_LEVEL_CHANGE',
  /** A reward of the sky tower (通天塔) was claimed. */
  TTT_REWARD_STATUS: 'TTT_REWARD_STATUS',
  /** The state of a reward for time in the game has changed. */
  ONLINE_REWARDS_CHANGE: 'ONLINE_REWARDS_CHANGE',
  /** The loading screen shows a message: its text. */
  SHOW_LOADING_ALERT: 'SHOW_LOADING_ALERT',
} as const

export type EventType = (typeof EventType)[keyof typeof EventType]
