// Texts of teams, friends, mail, chat, rankings and guilds.
import { Guild_Status } from '../constants'

const chat = {
  str_chat_common: '综合',
  str_chat_horn: '喇叭',
  str_chat_world: '世界',
  str_chat_guild: '行会',
  str_chat_group: '队伍',
  str_chat_shout: '附近',
  str_chat_private: '私聊',
  str_chat_system: '系统',
  str_chat_all: '世界',
  str_chat_kuafu: '跨服',
} as const

export const social = {
  ...chat,
  /** The names of the chat channels. */
  typeTitle: [
    chat.str_chat_shout,
    chat.str_chat_world,
    chat.str_chat_group,
    chat.str_chat_guild,
    chat.str_chat_private,
    chat.str_chat_all,
  ],
  typeTitleKuafu: [chat.str_chat_kuafu],
  txt_send_private: '对%s说：',

  // ---- the menu of another player ----
  Player_Tips_Look: '查看信息',
  Player_Tips_Chat: '私 聊',
  Player_Tips_Trad: '交 易',
  Player_Tips_AddFriend: '加为好友',
  btn_team: '组 队',
  Player_Tips_Out: '加入黑名单',
  Player_Tips_Leader: '移交队长',
  Player_Tips_Out_Team: '踢出队伍',
  btn_applyfamily: '加入行会',
  btn_viewpos: '查看位置',
  btn_copyname: '复制名称',
  Player_Tips_ChangeTo: '调整职位',
  Player_Tips_Out_Family: '踢出行会',
  Player_Tips_Hz: '会 长',
  Player_Tips_Fhz: '副会长',
  Player_Tips_Zl: '长 老',
  Player_Tips_Jy: '精 英',
  Player_Tips_Cy: '成 员',
  Player_Tips_Inv_Family: '邀请入会',
  Player_Tips_UNSPEAK: '禁 言',
  Player_Tips_ZyHz: '转移会长',
  Player_Tips_RemoveFriend: '删除好友',
  Player_Tips_RemoveOut: '移出黑名单',
  Player_Tips_TanHe: '弹 劾',
  outblackdesc: '%s已被您移出黑名单',

  // ---- team, friends, mail, rankings ----
  btn_tuichuteam: '退出队伍',
  btn_chuangjianteam: '创建队伍',
  btn_shenqingteam: '申请入队',
  btn_yaoqingteam: '邀请组队',
  btn_zudui: '组  队',
  btn_invitefamily: '邀请入会',
  btn_RemoveFriend: '删除好友',
  team_1: '队伍人数：%s/%s',
  outteamdesc: '确定退出当前队伍？',
  edit_friends: '请输入玩家名称',
  add_friend_apply: '好友申请已发送',
  show_friend_count: '好友数量：%s/%s',
  show_mail_count: '邮件数量：%s/%s',
  tips_no_buff: '当前没有增益状态',
  rank_out: '您的排名在50名以外',
  rank_out_1: '您的排名在100名以外',
  rank_1: '排行榜说明',
  /** The rules of the rankings. */
  rank_2:
    '1.等级榜排行根据玩家的等级由高到低进行排名\n' +
    '2.战士、法师、道士榜根据各个职业攻击属性由高到低进行排名\n' +
    '3.玩家等级相同时优先到达的玩家排名靠前',

  // ---- guild ----
  hangHuiVocation: ['全部', '战士', '法师', '道士'],
  /** Titles by position number, and first the choice of all positions in the list of members. */
  hangHuiTitle: ['全部', '会长', '副会长', '长老', '成员'],
  hangHuiMemberStatus: Guild_Status,
  /** Titles by position number. No member has position 0. */
  familyTitle: ['', '会长', '副会长', '长老', '成员'],
  hanghui_quit: '是否确定退出本行会?\n退出后<color=#FFFC00>%s</color>小时内无法申请进入新行会',
  hanghui_quit_oneRole: '是否解散本行会?解散后立即生效，无法恢复',
  hanghui_tanhe: '是否消耗<color=#FFFC00>%s灵符</color>弹劾会长,弹劾成功您将成为新会长',
  hangHui_redbag_record: '今日共抢到<color=#64ea1a>%s</color>个红包\n共计<color=#64ea1a>%s</color>灵符',
  /** The rules of the guild's red packets. */
  hanghui_redbox:
    '1.每次发放红包金额最低为100灵符,最高为100000灵符\n' +
    '2.每次发放红包数量最低为10个,最高为100个\n' +
    '3.未领取的红包将于24小时退还',
  /** The notice of a new guild. */
  hanghui_notice:
    '欢迎各位兄弟姐妹加入行会！\n' +
    '1.每日捐献可提升行会等级并获得贡献\n' +
    '2.每日参加行会试炼，共同壮大行会\n' +
    '3.留意行会红包，手快有手慢无\n' +
    '4.限时活动请准时参加，一起争夺奖励\n' +
    '5.攻沙期间全员集合，听从会长指挥',
  /** The rules of merging guilds. */
  hanghui_hebang:
    '1.双方协商一致后，由实力较弱的行会并入实力较强的行会\n' +
    '2.合并后成员的行会贡献与行会技能等级保留\n' +
    '3.两个行会的总人数不能超过目标行会的人数上限',
  hanghui_hebang_pop_tip: '您确定要将<color=#64ea1a>%s</color>行会<color=#64ea1a>合并进本行会</color>吗?',
  hanghuiuplv_info: '行会资金达到要求后可提升行会等级，等级越高人数上限越高',
  gongxian_tip: '行会贡献可在行会商店兑换道具，也可用于学习行会技能',
  family_lv: '行会等级：%s',
  family_quit: '退出行会',
  family_in: '进入行会',
  family_home: '行会驻地',
  family_txt1:
    "<color=#ebad3a>%s</color><color=#fff4e4'>捐献了</color><color=#64ea1a'>%s</color><color=#fff4e4'>%s</color>",
  family_war: '行会战',
  family_zhaoji: '行会召集',
  family_zhaojidesc: '<color=#ff9600>%s</color>召集你前往<color=#64ea1a>%s</color>',
  /** The rules of the guild's shop. */
  familyShop_desc:
    '1.商店道具使用行会贡献兑换，行会贡献通过捐献与行会试炼获得\n' +
    '2.行会等级越高，可兑换的道具越多\n' +
    '3.限购道具每日0点重置购买次数',

  // ---- guild diary ----
  /** The kinds of diary entries that are shown. Each is the key of its text, but that of "pc_family99" is `family99`. */
  family_diarys: [
    'family_126',
    'family_e170',
    'pc_family99',
    'family_e171',
    'family_e172',
    'family_e173',
    'family_110',
    'family_111',
    'family_127',
    'family_128',
  ],
  family99: '<color=#FF9600>%s</color>被<color=#FF9600>%s</color>任命为<color=#FF9600>%s</color>',
  family_110: '玩家<color=#ebad3a>%s</color>创建了行会<color=#ebad3a>%s</color>',
  family_111: '【%s】<color=#ebad3a>%s</color>升级行会到<color=#ebad3a>%s</color>级',
  family_126: '欢迎<color=#ebad3a>%s</color>加入行会',
  family_127: '击杀BOSS<color=#ebad3a>%s</color>,获得行会资金<color=#ebad3a>%s</color>',
  family_128: '欢迎<color=#ebad3a>%s</color>行会合并到本行会！',
  family_e170: '<color=#ebad3a>%s</color>捐献<color=#ebad3a>%s</color>%s获得了<color=#ebad3a>%s贡献</color>',
  family_e171: '<color=#ebad3a>%s</color>被<color=#ebad3a>%s</color>踢出了行会',
  family_e172: '<color=#ebad3a>%s</color>已接管大权，成为<color=#ebad3a>新任会长</color>',
  family_e173: '<color=#ebad3a>%s</color>退出了行会',

  // ---- guild boss ----
  family_boss_exit: '您确定要离开地图吗？',
  family_boss_map_tips1: '1.地图等级越高BOSS越强力,同时掉落装备越好,地图等级随着击杀BOSS次数逐渐增长<br/>',
  family_boss_map_tips2: '2.BOSS掉落为行会归属,归属行会的成员拥有掉落物的拾取权限<br/>',
  family_boss_map_tips3: '3.对BOSS造成伤害的玩家在BOSS死亡后将收到参与奖励,只有在本地图才能收到奖励邮件<br/>',
  family_boss_map_tips4: '4.当击杀<color=#%s>%s</color>时,行会伤害排名越高,参与奖励越多,通过邮件发放<br/>',
  family_boss_map_tips5: '5.<color=#%s>%s</color>在每日的16点30和22点整刷新,1小时后消失<br/>',
  family_boss_map_tips6: '6.本地图内PK不增加罪恶值，但会按照正常PK掉落装备<br/>',
} as const
