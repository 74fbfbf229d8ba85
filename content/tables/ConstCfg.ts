// The global parameters. Lists are texts: ";" between entries, "," or ":" inside one.
import { ACCOUNT } from '../../src/forging/recycling/rules'
import { cheer } from '../bosses/giants'
import { CHEST } from '../bosses/skyTower'
import { newcomerTitle } from '../character/titles'
import { potions } from '../drops'
import { ITEM } from '../items/ids'
import { params } from '../rows'

export default params('ConstCfg', {
  // ---- bag and storage, in cells ----
  bagInit: 100,
  bagMax: 240,
  storageInit: 60,
  // the storage grows by whole pages
  storageMax: 336,
  storePageNums: 48,
  qiLingBagMax: 100,
  /** The bag counts as full when no more cells are free. */
  bagFullTipNum: 5,

  // ---- levels ----
  /** The highest level at which the key for attack modes has no effect. */
  pkLv: 70,
  /** The highest level at which better equipment is put on automatically. */
  autouseitemlv: 80,
  /** The step of cultivation (修炼) from which spirit can be gathered automatically. */
  autoXiuLianLv: 1,
  /** The title that new characters show, and the level at which they lose it. */
  chuangjianjuesedechenghao: `${newcomerTitle.id};22`,

  // ---- fights ----
  /** The health potions, from weak to strong. The strongest one that a player has is used first. */
  hpItem0: potions.map(({ id }) => id).join(';'),
  /** The item that revives a player on the spot. */
  BUY_FUHUOZHU: ITEM.revivalPearl,
  /** The buff of frenzy (狂暴之力), and its price: the kind of money (a `COST_MONEY_TYPE`) and the amount. */
  kuangBaoZhiLiBuff: 'KuangBaoZhiLi',
  jiHuoKbzlCost: '6:300',
  maxTeam: 5,
  /** The price in charms of a cheer (鼓舞) in the fight against the world boss (世界首领). */
  guwuCost: cheer.price,

  // ---- forging and growth ----
  /** The fewest stars that a piece of divine gear (神装) needs for a gem hole. */
  shenzhuangStar: 7,
  /** Experience beads of the holy beast: item, points, price in charms. */
  shengshouExpConsume: '20041,100,10;20042,1000,90',

  // ---- exchange, donations, recharge ----
  /** How often a player can exchange red packets for charms a day. */
  duiHuanCount: 10,
  /** The price in cents of red packets (红包), and the charms for it: the same as for a recharge. */
  linfuduihuanItem: `${ACCOUNT},200`,
  linfuduihuanGet: 20,
  /** The items that a player gets for claiming red packets twice (双倍回收). */
  doubleReward: `${ITEM.bagExtension},2;${ITEM.revivalPearl},10`,
  /** How often a player can donate equipment a day (装备捐献). */
  juanXianCount: 3,
  /** Not used. */
  meiRiChongZhiLimit: 7,
  /** The voucher for sponsorships, and its discount in yuan. */
  daiJingJuan: '322001;10',
  /** The number of days after which the bonus for the first recharge of an amount changes, by edition. */
  rechargeItemChange: 'default:7',

  // ---- bosses and towers; counts are for a day ----
  /** Welfare bosses (福利首领): fights with a prize, fights for others, and the charms for each of those. */
  fuLiEnterCount: 3,
  fuLiAssistCount: 3,
  fuLiAssistRewardGold: 10,
  /** The chest for the player who has climbed highest in the sky tower (通天塔). */
  tongTianTaFristAward: Number(CHEST),

  // ---- red dots: the seconds between two updates after changes of items or money, and the changes that force one ----
  clientRedPointItemChangeUpateInterTime: 1,
  clientRedPointItemChangeForceUpdateTimes: 20,
  clientRedPointMoneyChangeUpateInterTime: 1,
  clientRedPointMoneyChangeForceUpdateTimes: 20,

  /** Systems that never open on some editions: "so_x;edition,edition#so_y;edition". */
  sysOpenBlock: '',
})
