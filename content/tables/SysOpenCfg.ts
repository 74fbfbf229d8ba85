// All systems of the game (系统), with their buttons on desktop and phone. A button appears as soon as its system opens.
// The build checks that its window exists.
import { SYS_AREA_M } from '../../src/config/enums'
import type { Command } from '../../src/core/CmdUtils'
import { OpenType } from '../../src/hud/systems/openRules'
import type { SysOpenRow } from '../../src/hud/tables'
import type { ItemRow } from '../../src/items/tables'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { REALM_DAY } from '../pvp/wars'
import { rows, WINDOWS } from '../rows'
import { fromLevel, type SystemId, systems } from '../systems'

type More = Partial<SysOpenRow>

/** A system with its own window and button; `picture` is the name of the button's picture. */
const system = (id: SystemId, name: string, picture: string, panel: string, more: More = {}): SysOpenRow => ({
  ...fromLevel(id),
  name,
  cmd: ['show', panel],
  btnId: picture,
  mBtnId: `main_${picture}`,
  ...more,
})

/** A system that is a page in the window of another one. The button of that one also stands for it. */
const page = (
  parentId: SystemId,
  tab: number | string,
  view: string,
  id: SystemId,
  name: string,
  gear?: ItemIndex,
): SysOpenRow => ({
  ...fromLevel(id),
  name,
  parentId,
  cmd: ['show', panelOf(parentId), tab],
  page: view,
  ...(gear !== undefined && { gear }),
})
/** The same system, but it opens no earlier than on a day of the server. */
const fromDay = (day: number, row: SysOpenRow): SysOpenRow => ({
  ...row,
  openType: OpenType.FROM_DAY,
  openPars: [day, ...(row.openPars ?? [])],
})

/** A system with its own window, which opens from the window of another system. */
const beside = (
  parentId: SystemId,
  panel: string,
  id: SystemId,
  name: string,
  gear?: ItemIndex,
): SysOpenRow => ({
  ...fromLevel(id),
  name,
  parentId,
  cmd: ['show', panel],
  ...(gear !== undefined && { gear }),
})

/** The areas of buttons on the desktop, as the client's `DesktopArea` numbers them. The bar is at the bottom. */
const DESKTOP_AREA = { top: 0, barLeft: 1, barRight: 2 }

/** The level at which a system opens. */
const opens = ({ id }: SysOpenRow): number => systems[id as SystemId].opens
const byLevel = (a: SysOpenRow, b: SysOpenRow) => opens(a) - opens(b)

/** The columns of the phone's grid, and the number of its lowest row. */
const COLUMNS = 7
const LOWEST_ROW = 10
/**
 * Buttons in the phone's grid, in the order in which they open: the first ones are under the thumb, at the bottom right.
 */
const inGrid = (list: readonly SysOpenRow[]): SysOpenRow[] =>
  list.map((row, i) => ({
    ...row,
    mAid: SYS_AREA_M.RIGHT_BOTTOM,
    mColId: COLUMNS - (i % COLUMNS),
    mRowId: LOWEST_ROW - Math.floor(i / COLUMNS),
  }))

/**
 * Buttons at the top of the screen, from the map to the left, in the order in which they open, so that they keep their
 * places. There is only room for two rows. So a system that is a page of a window has no button here.
 */
const atTop = (rowId: number, list: readonly SysOpenRow[]): SysOpenRow[] =>
  list.toSorted(byLevel).map((row, i) => ({
    ...row,
    aid: DESKTOP_AREA.top,
    rowId,
    colId: i + 1,
    mAid: SYS_AREA_M.CENTER_TOP,
    mRowId: rowId,
    sortIndex: rowId * 100 + i,
  }))

/** How many buttons are left of the quick slots. */
const BUTTONS_ON_LEFT = 15
/**
 * Buttons at the bottom of the desktop: the first ones left of the quick slots, the others on their right. They have the
 * positions from 10 on, after the buttons of `atHand`.
 */
const inBar = (list: readonly SysOpenRow[]): SysOpenRow[] =>
  list.map((row, i) => ({
    ...row,
    aid: i < BUTTONS_ON_LEFT ? DESKTOP_AREA.barLeft : DESKTOP_AREA.barRight,
    rowId: 10 + i,
  }))
/** Buttons at the bottom of the desktop that come first on the right. */
const atHand = (list: readonly SysOpenRow[]): SysOpenRow[] =>
  list.map((row, i) => ({ ...row, aid: DESKTOP_AREA.barRight, rowId: 1 + i }))

const growing = inBar([
  system('so_zhuzao', '铸造', 'duanzao', PANEL_ID.DuanzaoPanelUI),
  system('so_chibang', '翅膀', 'chibang', PANEL_ID.WingPanel),
  system('so_ronglu', '熔炉', 'ronglu', PANEL_ID.ComposePanel),
  system('so_yichu', '衣橱', 'shizhuang', PANEL_ID.ClothespressPanel),
  system('so_chongwu', '伙伴', 'chongwu', PANEL_ID.PartnerPanel),
  system('so_fabao', '法宝', 'fabao', PANEL_ID.FabaoPanel),
  system('so_tujian', '图鉴', 'tujian', PANEL_ID.TuJianPanel),
  system('so_fumo', '附魔', 'fumo', PANEL_ID.FumoPanel),
  system('so_fenghao', '封号', 'fenghao', PANEL_ID.ShenweiPanel),
  system('so_shenzhuang1', '神装', 'shenzhuang', PANEL_ID.GodPanel),
  system('so_chuansong', '元神', 'yuanshen', PANEL_ID.YuanShenPanel),
  system('so_zhuansheng', '转生', 'zhuansheng', PANEL_ID.ZhuanShengPanel),
  system('so_xingxiu', '星宿', 'xingxiu', PANEL_ID.XingXiuPanel),
  system('so_guanghuan', '光环', 'guanghuan', PANEL_ID.GuangHuanPanel),
  system('so_lieming', '猎命', 'lieming', PANEL_ID.LieMingPanel),
  system('so_xuanbing', '战盾', 'xuanbing', PANEL_ID.XuanZhanPanelUI),
  system('so_xianqi', '仙器', 'xianqi', PANEL_ID.XianQiPanel),
  system('so_veredi', '神魔', 'veredi', PANEL_ID.VereDiPanel),
  system('so_huaijiushenbing', '神兵', 'shenbing', PANEL_ID.OldShenBingPanel),
  system('so_shenzhu', '神铸', 'shenzhu', PANEL_ID.ShenZhuPanel),
  system('so_shenquan', '神权', 'shenquan', PANEL_ID.ShenQuanPanel),
  system('so_nitiangaiming', '改命', 'gaiming', PANEL_ID.NiTianGaiMingPanel),
  system('so_shenmobaojian', '宝鉴', 'baojian', PANEL_ID.BaoJianPanel),
  system('so_longhun', '龙魂', 'longhun', PANEL_ID.LongHunPanel),
])

/** Some editions have no customer service. On the phone its button is above the others, where it leaves no gap. */
const SERVICE = 'so_cjkf'
const onTop: More = { mAid: SYS_AREA_M.RIGHT_BOTTOM, mColId: COLUMNS, mRowId: 0 }

// the phone has fixed buttons for the first two, so they aren't in its grid
const [role, bag, ...together] = atHand([
  system('so_juese', '角色', 'player', PANEL_ID.RolePanel, { key: 'C' }),
  system('so_beibao', '背包', 'bag', PANEL_ID.BagPanel, { key: 'B' }),
  system('so_jineng', '技能', 'jineng', PANEL_ID.SkillPanel, { key: 'K' }),
  system('so_shejiao', '社交', 'shejiao', PANEL_ID.SocialPanel),
  system('so_hanghui', '行会', 'hanghui', PANEL_ID.FamilyPanel),
  system('so_paimai', '拍卖', 'auction', PANEL_ID.AuctionPanel),
  system('so_zuanshi', '商城', 'shop', PANEL_ID.ShopPanel),
  system(SERVICE, '客服', 'kefu', PANEL_ID.SuperServicePanel),
])

/** The desktop has fixed buttons for these, next to the map. */
const tools = [
  // the settings always open with their first tab
  system('so_shezhi', '设置', 'set', PANEL_ID.SettingsPanel, { cmd: ['show', 'SettingsPanel', 0], key: 'O' }),
  system('so_ditu', '地图', 'map', PANEL_ID.MapPanel, { key: 'M' }),
  system('so_paihang', '排行', 'paihang', PANEL_ID.RankPanel),
]
/** The `activityType` of halls of activities: the button disappears when no time is left in the hall. */
const HALL = 2
/** The columns of a system that is only open while activities of its hall run. */
const during = (activityId: string, more: More = {}): More => ({ activityId, activityType: HALL, ...more })
/** The same, with the remaining time below the button. */
const untilOver = (activityId: string): More => during(activityId, { timeFlash: 1 })

const daily = atTop(1, [
  system('so_huodongdating', '活动', 'huodong', PANEL_ID.MijiPanel),
  system('so_xuanshangBOSS', 'BOSS', 'boss', PANEL_ID.JzBossPanel, {
    tips: { content: '激战BOSS<br/>点击可查看各种BOSS详情' },
  }),
  system('so_tianguan', '天关', 'tianguan', PANEL_ID.TianGuanPanel),
  system('so_dianfengzhanchang', '战场', 'battle', PANEL_ID.BattlePanel),
  system('so_bayedating', '霸业', 'gongsha', PANEL_ID.BayedatingPanel),
  system('so_kuafumijing', '秘境', 'kuafu', PANEL_ID.CangYueDaoPanel),
  system('so_tongtianjijin', '基金', 'jijin', PANEL_ID.TongTianJiJinPanel, during('kf_ttjj')),
  system('so_shenmotouzi', '神魔投资', 'shenmo', PANEL_ID.VereDiTouZiPanel, {
    openType: OpenType.INVESTMENTS,
    openPars: [1, 0],
  }),
  system('so_wendingtianxia', '问鼎', 'jingji', PANEL_ID.Battle3v3Panel),
])
const offers = atTop(2, [
  system('so_firstrecharge_new', '首充', 'firstrecharge', PANEL_ID.FirstrechargePanel, { showEffct: 1 }),
  system('so_kfhuodong', '开服', 'kaifu', PANEL_ID.ActivityPanel, during('huodong01')),
  system('so_longxingdayun', '新春', 'xinchun', PANEL_ID.NewYearPanel, untilOver('hd_lxdy')),
  system('so_tequan', '特权', 'vip', PANEL_ID.VipPanel),
  // not `during`: this button appears before the server has sent the time left, and would disappear at once
  system('so_qirichengshen', '七日', 'qiri', PANEL_ID.SevenDayBeGodPanel, { activityId: 'qrcs' }),
  system('so_tongxingzheng', '通行证', 'zhanling', PANEL_ID.SuperZLPanel, untilOver('kf_zhanling')),
  system('so_hf_tongxingzheng', '战令', 'zhanling_hf', PANEL_ID.HeFuZLPanel, untilOver('hf_zhanling')),
  system('so_kftouzi', '投资', 'touzi', PANEL_ID.TouZiPanel, during('touzi01')),
  system('so_guanming', '冠名', 'guanming', PANEL_ID.GuanMingPanel, during('kf_guanming')),
  system('so_hongbaohuishou1', '回收', 'hongbao', PANEL_ID.HBRecyclePanel),
  // the window of activities opens with the hall of new servers, unless the command names another one
  system('so_hfhuodong', '特惠', 'tehui', PANEL_ID.ActivityPanel, {
    ...during('huodong02'),
    cmd: ['show', PANEL_ID.ActivityPanel, 'huodong02'],
  }),
  system('so_lhpaihang', '盛会', 'shenghui', PANEL_ID.ActivityPanel, {
    ...during('huodong101'),
    cmd: ['show', PANEL_ID.ActivityPanel, 'huodong101'],
  }),
  system('so_bafujihua', '霸服', 'bafu', PANEL_ID.BaFuPanel, during('bfjh')),
  system('so_cjsj', '神技', 'shenji', PANEL_ID.SuperShenJiPanel, untilOver('cjsj')),
  system('so_xianshifuli', '惊喜', 'xianshi', PANEL_ID.XianShiJingXiPanel, { showEffct: 1 }),
  system('so_anqifuli', '暗器', 'anqi', PANEL_ID.AnQiFuLiPanel, {
    openType: OpenType.HIDDEN_WEAPONS,
    openPars: [],
    showEffct: 1,
  }),
  system('so_xingyunxing', '幸运星', 'xingyun', PANEL_ID.ZanzhuHuodongPanel),
  system('so_jubaolingfu', '聚宝盆', 'jubaopen', PANEL_ID.JuBaoPenPanel),
  system('so_sdhuodong', '双旦', 'shuangdan', PANEL_ID.SDActivityPanel, untilOver('hd_sdkh')),
])

const buttons = [
  ...inGrid([...tools, ...growing, ...together].filter(({ id }) => id !== SERVICE).sort(byLevel)),
  ...together.filter(({ id }) => id === SERVICE).map(row => ({ ...row, ...onTop })),
  ...[role, bag].filter(row => row !== undefined),
  ...daily,
  ...offers,
]
function panelOf(id: SystemId): unknown {
  return buttons.find(row => row.id === id)?.cmd?.[1]
}

// the columns of `page`: the system whose window has the page, the index of its tab there, the page, its own system with
// its name, and the container of the gear that the page is for
const pages: SysOpenRow[] = [
  page('so_zhuzao', 0, PANEL_ID.QianghuaUI, 'so_qianghua', '强化'),
  page('so_zhuzao', 1, PANEL_ID.JuexingView, 'so_juexing', '觉醒'),
  page('so_zhuzao', 2, PANEL_ID.ShenzhuangUI, 'so_zhuzai', '主宰'),
  page('so_zhuzao', 3, PANEL_ID.CuilianUI, 'so_cuilian', '淬炼', ItemIndex.doulihudun),
  page('so_zhuzao', 4, PANEL_ID.BaoShiView, 'so_baoshi', '宝石'),
  page('so_zhuzao', 5, PANEL_ID.LianQiView, 'so_lianbao', '炼宝', ItemIndex.lianQi),
  page('so_ronglu', 1, PANEL_ID.DecomposeView, 'so_decompose', '分解'),
  page('so_ronglu', 2, PANEL_ID.JinJieView, 'so_zbjinjie', '装备进阶'),
  page('so_ronglu', 3, PANEL_ID.DaZaoView, 'so_molongdazao', '魔龙打造'),
  page('so_beibao', 3, PANEL_ID.JuanxianPanel, 'so_zhuangbeijuanxian', '捐献'),

  page('so_yichu', 5, PANEL_ID.ZuJiView, 'so_zuji', '足迹'),
  page('so_chibang', 2, PANEL_ID.WingFettersPanel, 'so_chibangjiban', '翅膀羁绊'),
  page('so_fabao', 2, PANEL_ID.FabaoFettersPanel, 'so_fabaojiban', '法宝羁绊'),
  page('so_zhuansheng', 1, PANEL_ID.NeiGongView, 'so_neigong', '内功'),
  page('so_zhuansheng', 2, PANEL_ID.XiuLianView, 'so_xiulian', '修炼'),
  page('so_zhuansheng', 3, PANEL_ID.ShengShouView, 'so_shengshou', '圣兽'),
  page('so_zhuansheng', 4, PANEL_ID.LingBaoView, 'so_lingbao', '灵宝'),
  page('so_xuanbing', 1, PANEL_ID.XuanBingPanel, 'so_xuanbingpage', '玄兵'),
  page('so_xuanbing', 2, PANEL_ID.YuxiPanel, 'so_yuxipage', '玉玺'),
  page('so_veredi', 0, PANEL_ID.VereDiView, 'so_veredi1', '神魔境界'),
  page('so_veredi', 1, PANEL_ID.FeiShengView, 'so_feisheng', '飞升'),
  page('so_veredi', 2, PANEL_ID.AnQiView, 'so_anqi', '暗器'),
  page('so_veredi', 3, PANEL_ID.ShenHunViewUI, 'so_shenhun', '神魂'),
  page('so_veredi', 4, PANEL_ID.QiLingView, 'so_qiling', '器灵'),
  page('so_veredi', 5, PANEL_ID.ShenLiLvUpView, 'so_shenlipage', '神力'),
  page('so_shenzhu', 0, PANEL_ID.SMDominateView, 'so_shenmozhuzai', '神铸主宰'),
  page('so_shenzhu', 1, PANEL_ID.SMFuMoView, 'so_shenmofumo', '神铸附魔'),
  page('so_shenzhu', 2, PANEL_ID.SMJingLianView, 'so_shenmojinglian', '神铸精炼'),
  page('so_shenzhu', 3, PANEL_ID.SMXiLianView, 'so_shenmoxilian', '神铸洗炼'),
  page('so_shenzhu', 4, PANEL_ID.SMFuLingView, 'so_shenmofuling', '神铸附灵'),
  page('so_huaijiushenbing', 1, PANEL_ID.MoBingView, 'so_huaijiumobing', '魔兵'),

  // codes for gifts and invitations, in the settings
  beside('so_shezhi', PANEL_ID.GiftCodeExchangePanel, 'so_lipin', '礼包'),
  beside('so_shezhi', PANEL_ID.ViewInvitationCodePanel, 'so_yaoqing', '邀请'),

  // equipment in the character's window, or in a window that opens from there
  page('so_juese', 7, PANEL_ID.RolePanGuPagePanel, 'so_pangupage', '盘古', ItemIndex.panguPageEquip),
  beside('so_juese', PANEL_ID.CollectPanel, 'so_shoucang', '收藏', ItemIndex.shengqi),
  beside('so_juese', PANEL_ID.RoleJingjiPanel, 'so_jingjizhuangbei', '竞技装备', ItemIndex.jingji),
  beside('so_juese', PANEL_ID.XingZuoPanel, 'so_shengxiao', '生肖', ItemIndex.xingzuoEquip),
  beside('so_juese', PANEL_ID.TianGangPanelUI, 'so_bagua', '天罡', ItemIndex.tiangangEquip),
  beside('so_juese', PANEL_ID.NeZhaPanel, 'so_nezha', '哪吒套装', ItemIndex.nezhaEquip),
  beside('so_juese', PANEL_ID.EquipMoLonglPanel, 'so_equipmolong', '魔龙装备', ItemIndex.moLongEquip),
  beside('so_juese', PANEL_ID.RolePanGuPanel, 'so_pangufu', '盘古符', ItemIndex.pangufu),

  // one workshop on each continent, on a tab that is named by the id of its smith
  ...(
    [
      ['so_shenzhuang2', '第二大陆神装', 'm1021011'],
      ['so_shenzhuang3', '第三大陆神装', 'm1031011'],
      ['so_shenzhuang4', '第四大陆神装', 'm1041011'],
      ['so_shenzhuang5', '第五大陆神装', 'm1051011'],
      ['so_shenzhuang6', '第六大陆神装', 'm1061011'],
      ['so_shenzhuang7', '第七大陆神装', 'm1071011'],
      ['so_shenzhuang8', '第八大陆神装', 'm1081011'],
    ] as const
  ).map(([id, name, smith]) => page('so_shenzhuang1', `tab=${smith}`, PANEL_ID.GodEquipMakeView, id, name)),

  page('so_shejiao', 0, PANEL_ID.MailPanel, 'so_mail', '邮件'),
  page('so_shejiao', 1, PANEL_ID.FriendPanel, 'so_haoyou', '好友'),
  page('so_shejiao', 2, PANEL_ID.TeamPanel, 'so_zudui', '组队'),
  beside('so_paimai', PANEL_ID.BaitanPanel, 'so_baitan', '摆摊'),
  page('so_zuanshi', 4, PANEL_ID.RechargePanel, 'so_chongzhi', '充值'),
  page('so_bafujihua', 4, PANEL_ID.BaFuPanel, 'so_chaozhihaoli', '超值豪礼'),
  page('so_tequan', 2, PANEL_ID.ZanzhuView, 'so_zanzhu', '赞助'),
  page('so_zuanshi', 1, PANEL_ID.ShopPanel, 'so_jintiao', '灵符商城'),
  page('so_zuanshi', 2, PANEL_ID.ShopPanel, 'so_rongyu', '荣誉商城'),

  page('so_huodongdating', 0, PANEL_ID.MijiView, 'so_miji', '秘籍'),
  page('so_huodongdating', 1, PANEL_ID.MubiaoView, 'so_mubiao', '目标'),
  page('so_huodongdating', 2, PANEL_ID.HuodongView, 'so_huodong', '活动日程'),
  page('so_huodongdating', 3, PANEL_ID.AutoHangUpView, 'so_AIguaji', '云挂机'),
  page('so_xuanshangBOSS', 3, PANEL_ID.BaGuaBossView, 'so_baguaBOSS', '天罡BOSS'),
  page('so_bayedating', 0, PANEL_ID.KuafuzhengbaView, 'so_kuafucheng', '跨服争霸'),
  page('so_bayedating', 1, PANEL_ID.GongshaView, 'so_shachengjuezhan2', '沙城决战'),
  page('so_bayedating', 2, PANEL_ID.LiudaolunhuiView, 'so_liudaolunhui', '竞技盛宴'),
  page('so_bayedating', 3, PANEL_ID.LingtuzhengduoView, 'so_lingtuzhengduo', '领土争夺战'),
  page('so_bayedating', 4, PANEL_ID.DuoqizhanView, 'so_duoqizhan', '跨服夺旗战'),
  fromDay(REALM_DAY, page('so_bayedating', 5, PANEL_ID.KuaFuGongshaView, 'so_kuafushacheng', '跨服攻沙')),
  page('so_kuafumijing', 1, PANEL_ID.ShengShouBossView, 'so_shengshoushan', '圣兽山'),
  page('so_tequan', 3, PANEL_ID.TulongView, 'so_tumorenwu', '屠魔任务'),
  page('so_hongbaohuishou1', 2, PANEL_ID.TaozhuangView, 'so_hongbaohuishou2', '套装回收'),
  page('so_hongbaohuishou1', 5, PANEL_ID.DoubleView, 'so_hongbaohuishou3', '双倍回收'),
  page('so_hongbaohuishou1', 4, PANEL_ID.LingFuDuiHuanView, 'so_lingfuduihuan', '灵符兑换'),
]

const commands = new Map([...buttons, ...pages].map(({ id, cmd }) => [id, cmd]))
/**
 * The columns of an item whose button "使用" opens a system's window, at a tab if it has several. `canUse` is 0, because
 * the item has no effect of its own: it is used in that window.
 */
export function usedIn(id: SystemId, tab?: number): Pick<ItemRow, 'canUse' | 'needLv' | 'openType'> {
  const command = commands.get(id)
  if (!command) throw new Error(`no window shows ${id}`)
  const openType = command.map(part => (typeof part === 'number' ? part : String(part)))
  return {
    canUse: 0,
    needLv: systems[id].opens,
    openType: tab === undefined ? openType : [...openType, tab],
  }
}

/** Adds the text for players who want to open the system too early. */
const withText = (row: SysOpenRow): SysOpenRow => ({ ...row, desc: `e_${row.id}` })

/** The window that a command opens. Other commands lead to a map. */
const shownBy = ([verb, panel]: Command): string[] => (verb === 'show' ? [String(panel)] : [])

export default rows(
  'SysOpenCfg',
  {
    references: {
      desc: 'ErrorCfg',
      parentId: 'SysOpenCfg',
      cmd: { to: WINDOWS, ids: shownBy },
      page: WINDOWS,
    },
  },
  [...buttons.map(withText), ...pages.map(withText)],
)
