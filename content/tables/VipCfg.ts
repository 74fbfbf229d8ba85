// The rights of players (特权): those of everybody, of VIP levels, soul rings (魂环) and sponsorships (赞助). `VipDescCfg` has
// the text about each right.
import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { MembershipType } from '../../src/shop/vip/rights'
import type { VipRow } from '../../src/world/tables'
import { BY_RINGS, soulRings } from '../cultivation/soulRings'
import { boxOf } from '../drops'
import { FASHION_ITEM, ITEM } from '../items/ids'
import { coins, scaleStrength, strengthFrom } from '../progression'
import { rows } from '../rows'
import { levelForVip, vipTasks } from '../story/members'

type Rights = Partial<Omit<VipRow, 'id' | 'name' | 'type' | 'lv'>>

const everybody: VipRow = {
  id: '0',
  type: MembershipType.EVERYBODY,
  lv: 0,
  name: '所有人',
  Recycle: 1,
  AutoRecycle: 1,
  AutoDecompose: 1,
  AllMapHangUp: 1,
}

// ---- VIP levels ----

/** The additional rights of each level. A level also has the rights of all levels before it. */
const newRights: Rights[] = [
  { Storage: 1 },
  { AutoUseExp: 1 },
  { hangUpHours: 1 },
  { donations: 1 },
  { Petshiquaoe: 1 },
  { hangUpHours: 2 },
  { donations: 2 },
  { hangUpHours: 3 },
  { donations: 3 },
  { hangUpHours: 4 },
  { donations: 4 },
  { hangUpHours: 5 },
  { donations: 5 },
  { hangUpHours: 6 },
  { hangUpHours: 8 },
]
/** The total recharge in yuan that brings each level at once. */
const recharges = [6, 30, 68, 128, 198, 328, 648, 1000, 1500, 2000, 3000, 5000, 8000, 12000, 20000]

/** The items that players get with a level. The extensions for bag and storage alternate. */
const gift = (level: number, i: number): string[] => [
  `${FAKE_ITEM.MONEY_BIND},${coins(10, level)}`,
  `${ITEM.insightPill},${2 + Math.floor(i / 3)}`,
  `${i % 2 ? ITEM.storageExtension : ITEM.bagExtension},1`,
]
/**
 * The pack that players can buy with a level, from the fourth on, for the charms of some days. Its equipment fits the
 * buyer's level, since he may have had the VIP level for long.
 */
const packOf = (level: number, i: number): Rights =>
  i < 3
    ? {}
    : {
        buyItems: [
          [boxOf('**'), 2],
          [ITEM.insightPill, 5],
          [ITEM.revivalPearl, 5],
          [FAKE_ITEM.MONEY_BIND, coins(20, level)],
        ],
        needGold: 20 * i,
        needGold1: 60 * i,
      }

/** How many percent each level adds to the daily wage from the city. */
const WAGE = 10

const vipLevels = levelForVip.map((level, i): VipRow => {
  const { hp, attack, armour } = scaleStrength(1 - BY_RINGS, strengthFrom('so_tequan', level))
  return {
    id: String(i + 1),
    type: MembershipType.VIP,
    lv: i + 1,
    name: `VIP${i + 1}`,
    taskIds: vipTasks[i]?.map(({ id }) => id) ?? [],
    recharge: recharges[i] ?? 0,
    showitems: gift(level, i),
    ...packOf(level, i),
    ...Object.assign({}, ...newRights.slice(0, i + 1)),
    wage: WAGE * (i + 1),
    hp,
    attack,
    armour,
  }
})

// ---- sponsors ----

const tier = (type: MembershipType, name: string, rights: Rights): VipRow => ({
  id: `${type}_1`,
  type,
  lv: 1,
  name,
  ...rights,
})

export default rows('VipCfg', { references: { taskIds: 'TaskCfg', buyItems: ['ItemCfg', 'EquipCfg'] } }, [
  everybody,
  ...vipLevels,
  ...soulRings,
  tier(MembershipType.GOLD, '星耀特权', {
    Storage: 1,
    AutoUseExp: 1,
    moreExp: 10,
    showitems: [`${ITEM.insightPill},10`, `${ITEM.bagExtension},2`],
  }),
  tier(MembershipType.DIAMOND, '钻石特权', {
    Petshiquaoe: 1,
    bowl: 500,
    hangUpGain: 20,
    showitems: [
      `${FASHION_ITEM.firebird},1`,
      `${ITEM.insightPill},10`,
      `${ITEM.storageExtension},2`,
      `${ITEM.revivalPearl},10`,
    ],
  }),
  tier(MembershipType.KING, '王者特权', {
    vip: 8,
    moreCoins: 20,
    moreLives: 30,
    decomposeAdd: 2,
    showitems: [`${ITEM.insightPill},20`, `${ITEM.bagExtension},2`, `${ITEM.storageExtension},2`],
  }),
])
