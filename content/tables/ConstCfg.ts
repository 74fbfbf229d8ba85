import { cheer } from '../bosses/giants'
import { newcomerTitle } from '../character/titles'
import { potions } from '../drops'
import { ITEM } from '../items/ids'
import { params } from '../rows'

// The global parameters. Lists are texts: ";" between entries, "," or ":" inside one.
export default params('ConstCfg', {
  // ---- bag and storage, in cells ----
  bagInit: 100,
  bagMax: 240,
  storageInit: 60,
  // whole pages
  storageMax: 336,
  storePageNums: 48,
  qiLingBagMax: 100,
  /** The bag counts as full when no more cells are free. */
  bagFullTipNum: 5,

  // ---- levels ----
  /** Up to this level attack modes can't be changed by key. */
  pkLv: 70,
  /** Up to this level better equipment is put on by itself. */
  autouseitemlv: 80,
  /** From this step on spirit can be gathered by itself. */
  autoXiuLianLv: 1,
  /** A new character shows this title below this level. */
  chuangjianjuesedechenghao: `${newcomerTitle.id};22`,

  // ---- fights ----
  /** Health potions; the last one that a player has is used first. */
  hpItem0: potions.map(({ id }) => id).join(';'),
  BUY_FUHUOZHU: ITEM.revivalPearl,
  kuangBaoZhiLiBuff: 'KuangBaoZhiLi',
  jiHuoKbzlCost: '6:300',
  maxTeam: 5,
  /** What a cheer before the giant of the world costs, in lingfu. */
  guwuCost: cheer.price,

  // ---- forging and growth ----
  /** The fewest stars of a divine piece that can be bored. */
  shenzhuangStar: 7,
  /** Experience beads of the holy beast: item, points, price in lingfu. */
  shengshouExpConsume: '20041,100,10;20042,1000,90',

  // ---- exchange, donations, recharge ----
  duiHuanCount: 10,
  /** Cents of red packets, and the lingfu that they bring: as many as a recharge. */
  linfuduihuanItem: '280501,200',
  linfuduihuanGet: 20,
  doubleReward: '290801,2;20021,10',
  juanXianCount: 3,
  meiRiChongZhiLimit: 7,
  /** A voucher, and the yuan that it takes off. */
  daiJingJuan: '322001;10',
  /** For how many days the first purchase of an amount brings the same, by edition. */
  rechargeItemChange: 'default:7',

  // ---- bosses and towers, a day ----
  fuLiEnterCount: 3,
  fuLiAssistCount: 3,
  fuLiAssistRewardGold: 10,
  tongTianTaFristAward: 20035,

  // ---- red dots: seconds between two looks at changed items or money, and how many changes force one ----
  clientRedPointItemChangeUpateInterTime: 1,
  clientRedPointItemChangeForceUpdateTimes: 20,
  clientRedPointMoneyChangeUpateInterTime: 1,
  clientRedPointMoneyChangeForceUpdateTimes: 20,

  /** Systems that never open on some editions: "so_x;edition,edition#so_y;edition". */
  sysOpenBlock: '',
})
