// The wardrobe (衣橱): fashions, pets, sets and the crown, with their sources and their strength. More than half of the
// strength that is planned for the wardrobe comes from the crown, which everybody can raise (`CROWN`); the rest comes
// from items that players find.
import { TULONGDAO_ITEM_ID } from '../../src/config/constants'
import type { Drop } from '../../src/world/tables'
import { FASHION_ITEM } from '../items/ids'
import { columnsOf, scaled } from '../items/sets'
import { materialOf } from '../materials'
import {
  charms,
  HIGHEST_LEVEL,
  MATERIAL_PER_HOUR,
  makeRising,
  minutesFrom,
  scaleStrength,
  share,
  step,
  strengthFrom,
  toAttributeColumns,
} from '../progression'
import { type SystemId, systems } from '../systems'
import { idOf, type Title, titles } from './titles'

/** The system of the wardrobe. */
export const WARDROBE: SystemId = 'so_yichu'

interface Find {
  /** The id of the item that gives it. */
  item: string
  name: string
  icon: string
  /** A text about its source. */
  how: string
  /** The approximate player level at which players get it, which decides its strength. */
  from: number
  /** Bosses from that level on drop it. */
  isDropped?: true
}
interface Fashion extends Find {
  id: string
  /** 0 for clothes, 1 for weapons. */
  type: 0 | 1
  /** The models for male and female players. */
  res: readonly [man: number, woman: number]
  desc: string
  skill?: readonly [attribute: string, value: string]
}
interface Pet extends Find {
  id: string
  /** Its model. */
  res: number
  /** It picks up items for its owner. */
  pick?: 1
  skill: { name: string; desc: string; icon: string; magic?: readonly [attribute: string, value: string] }
}

/** The source of items that bosses from a level on drop. */
const bosses = (from: number) => ({ from, how: `${from}级以上的首领身上偶尔可得`, isDropped: true }) as const
/** The source of items that the shop for charms sells, for players of about this level. */
const shop = (from: number) => ({ from, how: '灵符商城有售' })

/** The ids and models of the clothes with a number. */
const dress = (garb: number) => ({
  id: String(100 + garb),
  item: String(300300 + garb),
  type: 0 as const,
  res: [2800 + garb, 2900 + garb] as const,
})
/** The ids and models of the weapon with a number. */
const arm = (n: number) => ({
  id: String(200 + n),
  item: String(300400 + n),
  type: 1 as const,
  res: [3400 + n, 3400 + n] as const,
})

/** The id of the first dress, which everybody gets when the wardrobe opens. */
export const FIRST_DRESS = '105'

export const fashions: readonly Fashion[] = [
  {
    ...dress(5),
    name: '夜行衣',
    icon: 'ninja-heroic-stance',
    from: 22,
    how: '衣橱开启时相赠',
    desc: '黑衣蒙面，来去无声。',
    skill: ['mingZhongValue', '1'],
  },
  {
    ...dress(2),
    name: '墨竹',
    icon: 'bamboo',
    ...bosses(40),
    desc: '一笠一蓑，半身烟雨半身墨。',
    skill: ['mingZhongValue', '1'],
  },
  {
    ...dress(1),
    name: '凤冠霞帔',
    icon: 'queen-crown',
    ...shop(60),
    desc: '十里红妆，良辰吉日。',
    skill: ['hpRate', '0.01'],
  },
  {
    ...dress(6),
    name: '雪狐裘',
    icon: 'fox-head',
    from: 80,
    how: '开服“七日登录”第七日、“合服同庆”第五日可得，130级以上的首领身上也偶尔可得',
    desc: '北地雪狐所赠，踏雪而不觉寒。',
    skill: ['shanBiValue', '2'],
  },
  {
    ...dress(4),
    name: '霓裳羽衣',
    icon: 'butterfly',
    ...bosses(90),
    desc: '云想衣裳花想容，飘带随风，步步生霞。',
    skill: ['attackSpeedRate', '0.02'],
  },
  {
    ...dress(3),
    name: '九龙袍',
    icon: 'dragon-spiral_3',
    ...bosses(120),
    desc: '九龙盘身，冕旒垂珠，四海来朝。',
    skill: ['baoJiRate', '0.02'],
  },
  {
    ...dress(7),
    // the window of the seven days (七日成神) shows the fashion by this id
    id: 'sz007',
    name: '涅槃战袍',
    icon: 'fire-silhouette',
    from: 80,
    how: '开服“七日成神”中完成九个“神装化神”的目标可得',
    desc: '浴火七日，一朝成神。',
    skill: ['attackRate', '0.01'],
  },
  {
    ...arm(1),
    name: '油纸伞',
    icon: 'umbrella',
    ...shop(50),
    desc: '撑一把油纸伞，听一夜江南雨。',
  },
  {
    ...arm(2),
    name: '青龙刀',
    icon: 'glaive',
    ...bosses(71),
    desc: '刀如偃月，龙吟不绝。',
    skill: ['baoJiRate', '0.01'],
  },
  {
    ...arm(3),
    name: '冰魄剑',
    icon: 'ice-spear',
    ...bosses(110),
    desc: '万年玄冰所铸，寒气逼人。',
    skill: ['mingZhongValue', '2'],
  },
  {
    ...arm(7),
    // as for the dress, the window of the seven days knows this id
    id: 'hw007',
    name: '涅槃刃',
    icon: 'glaive_2',
    from: 70,
    how: '开服“七日成神”中完成九个“神装初窥”的目标可得',
    desc: '刃上余烬，七日不熄。',
    skill: ['baoJiRate', '0.01'],
  },
]
/** The fashion of the holy blade. It has no stars: its attributes are those of the blade that the player wears. */
export const DRAGON_SLAYER = {
  id: 'hw008',
  item: TULONGDAO_ITEM_ID,
  name: '屠龙刀',
  icon: 'glaive_3',
  res: 3408,
  ...bosses(145),
} as const
/**
 * Items that bosses drop, besides those with `isDropped`: the coat, which players can get much earlier from events, and
 * the holy blade, which isn't one of the `fashions`.
 */
const lateFinds: readonly (readonly [item: string, from: number])[] = [
  [FASHION_ITEM.snowFoxCoat, 130],
  [DRAGON_SLAYER.item, DRAGON_SLAYER.from],
]

/** The pets (跟宠). Their ids must follow each other without a gap. */
export const pets: readonly Pet[] = [
  {
    id: '1',
    item: '300601',
    name: '灵狐',
    icon: 'fox',
    from: 8,
    how: '8级时自来相随',
    res: 605101,
    pick: 1,
    skill: { name: '拾遗', icon: 'swap-bag', desc: '随行时替主人拾取地上的物品。' },
  },
  {
    id: '2',
    item: '300602',
    name: '玉龟',
    icon: 'turtle',
    ...bosses(35),
    res: 605102,
    skill: { name: '玉甲', icon: 'turtle-shell', desc: '生命提高1%。', magic: ['hpRate', '0.01'] },
  },
  {
    id: '3',
    item: '300603',
    name: '月兔',
    icon: 'rabbit',
    from: 60,
    how: '灵符商城有售，第一枚魂环的礼包中也有',
    res: 605103,
    pick: 1,
    skill: {
      name: '捣药',
      icon: 'powder',
      desc: '替主人拾取地上的物品，闪避提高1。',
      magic: ['shanBiValue', '1'],
    },
  },
  {
    id: '4',
    item: '300604',
    name: '小朱雀',
    icon: 'eagle-head',
    ...bosses(100),
    res: 605104,
    pick: 1,
    skill: {
      name: '离火',
      icon: 'fire-silhouette',
      desc: '替主人拾取地上的物品，暴击率提高1%。',
      magic: ['baoJiRate', '0.01'],
    },
  },
]
/** The id of a pet's skill. */
export const petSkill = ({ id }: Pet): string => `P10${id}`

// ---- sets ----

interface Suit {
  name: string
  /** The ids of the three pieces. */
  cloth: string
  weapon: string
  title: number
  /** The bonuses for two pieces and for all three. */
  gives: readonly (readonly [attribute: string, value: string, text: string])[]
  /** All three pieces also strengthen the worn gear by a share: `first` without stars, and `top` with all of them. */
  worn?: readonly [first: number, top: number]
}
/** The share by which a set strengthens the worn gear, for each star that all three pieces have. */
export const sharesOf = ([first, top]: NonNullable<Suit['worn']>): [star: number, share: number][] =>
  Array.from({ length: STARS + 1 }, (_, star) => [
    star,
    Math.round((first + ((top - first) * star) / STARS) * 1000) / 1000,
  ])
/** The sets of clothes, a weapon and a title. */
export const suits: readonly Suit[] = [
  {
    name: '烟雨江南',
    cloth: '102',
    weapon: '201',
    title: 1011,
    gives: [
      ['shanBiValue', '2', '烟雨朦胧，来去难寻。'],
      ['hpRate', '0.02', '醉卧江南，神完气足。'],
    ],
  },
  {
    name: '真龙天子',
    cloth: '103',
    weapon: '202',
    title: 1004,
    gives: [
      ['baoJiRate', '0.02', '龙吟九霄，势不可挡。'],
      ['attackRate', '0.02', '君临天下，万军俯首。身上装备的基础属性提高{0}。'],
    ],
    worn: [0.03, 0.06],
  },
  {
    name: '冰雪风流',
    cloth: '106',
    weapon: '203',
    title: 1009,
    gives: [
      ['mingZhongValue', '2', '雪落无声，剑出有影。'],
      ['hpRate', '0.02', '寒冰护体，百邪不侵。'],
    ],
  },
]

// ---- the strength of the items ----

/** An item is as strong as planned for this many levels after the one at which players get it. */
const AHEAD = 40
/** The lowest level for which the strength of an item is planned. */
const LEAST = 80
/** Clothes and pets give life, weapons and titles give attack. Each gives its whole share as one attribute. */
type Attribute = 'life' | 'attack'
/** The columns of an item from a level: one entry for each of these shares of the wardrobe's planned strength. */
function worth(from: number, attribute: Attribute, shares: readonly number[]) {
  const whole = strengthFrom(WARDROBE, Math.min(HIGHEST_LEVEL, Math.max(LEAST, from + AHEAD)))
  const withoutOthers = attribute === 'life' ? { attack: 0, armour: 0 } : { hp: 0, armour: 0 }
  // twice the share, because only about half of the items give this attribute
  return makeRising(shares.map(part => ({ ...scaled(part * 2, whole), ...withoutOthers }))).map(columnsOf)
}

/**
 * The strength of an item without stars, as a share of the wardrobe's planned strength at its level: for titles, and
 * for all that changes the player's look, such as clothes and pets.
 */
export const WITHOUT_STARS = { look: 0.03, title: 0.04 }
/** The strength of an item with all stars, as a share of the wardrobe's planned strength. */
const TOP = 0.1
/** The attributes that a pet gives. */
export const petWorth = ({ from }: Pet) => worth(from, 'life', [WITHOUT_STARS.look])[0]
/** The strength of a shape (化形), which a complete set of regalia unlocks. */
export const shapeWorth = () => worth(systems.so_shenquan.opens, 'life', [WITHOUT_STARS.look])[0]
/** Adds the title's additional attribute to a row. */
export const withExtra = <R extends { magic: string[]; magicPars: string[] }>({ adds }: Title, row: R): R =>
  adds ? { ...row, magic: [...row.magic, adds[0]], magicPars: [...row.magicPars, adds[1]] } : row
/** The attributes that a title without stars gives. */
export const titleWorth = (title: Title) => {
  const [first] = worth(title.from, 'attack', [WITHOUT_STARS.title])
  return first && withExtra(title, first)
}

/** The highest star of an item. */
const STARS = 10
/** All stars of an item cost this share of the material that a player finds in the next levels. */
const FOR_STARS = 0.12
/** The rows for the stars of a fashion or title. Its strength grows from the share `first` to `TOP`. */
export function starRows(nameid: string, from: number, attribute: Attribute, first: number) {
  const firstLevel = Math.max(systems[WARDROBE].opens, from)
  const foundMaterial =
    (minutesFrom(firstLevel, Math.min(HIGHEST_LEVEL, from + AHEAD)) * MATERIAL_PER_HOUR) / 60
  // the first star costs one part of the material, the second one two parts, and so on
  const allParts = (STARS * (STARS + 1)) / 2
  const shares = Array.from({ length: STARS + 1 }, (_, star) => first + ((TOP - first) * star) / STARS)
  return worth(from, attribute, shares).map((attributes, star) => ({
    nameid,
    star,
    ...attributes,
    ...(star < STARS && {
      needItem: [
        [
          materialOf(WARDROBE),
          Math.max(star + 1, Math.round((foundMaterial * FOR_STARS * (star + 1)) / allParts)),
        ],
      ] as [string, number][],
    }),
  }))
}

/**
 * The share of a character's strength that an attribute is worth if it is a rate. It counts for a third, as life,
 * attack and armour do. Attributes that are points count for nothing.
 */
const worthOfRate = (attribute = '', value = ''): number =>
  attribute.endsWith('Rate') ? Number(value) / 3 : 0
/**
 * The price of an item in the shops, in charms: as much as the crown costs for the same strength. Its share in the
 * bonus of a set counts, too.
 */
export function priceOf(item: string): number {
  const looks = [
    ...fashions.map(({ skill = [], ...fashion }) => ({ ...fashion, skill, first: WITHOUT_STARS.look })),
    ...pets.map(({ skill, ...pet }) => ({ ...pet, skill: skill.magic ?? [], first: WITHOUT_STARS.look })),
    ...titles.map(title => ({
      ...title,
      id: String(title.id),
      item: titleItem(title),
      skill: [],
      first: WITHOUT_STARS.title,
    })),
  ]
  const look = looks.find(other => other.item === item)
  if (!look) throw new Error(`nobody wears ${item}`)
  const suit = suits.find(({ cloth, weapon, title }) => [cloth, weapon, String(title)].includes(look.id))
  // its own attribute, and a third of the bonuses of its set, which has three pieces
  const extra =
    worthOfRate(...look.skill) +
    (suit?.gives ?? []).reduce((sum, [name, value]) => sum + worthOfRate(name, value) / 3, 0)
  const level = Math.max(LEAST, look.from + AHEAD)
  const minutes = minutesFrom(systems[WARDROBE].opens, level) * (look.first + extra / share(WARDROBE, level))
  return Math.ceil(charms(minutes) / 10) * 10
}

/** The crown (冠冕) above all titles. Everybody can raise it, and it uses most of the material. */
const CROWNS = ['竹冠', '银冠', '金冠', '玉冠', '紫金冠', '九龙冕']
/** The number of levels until the next crown. */
const LEVELS_PER_CROWN = 10
/** The crown's share of the wardrobe's material and strength. */
const CROWN = 0.6
/** The rows of the crown's levels. */
export const crowns = Array.from({ length: CROWNS.length * LEVELS_PER_CROWN + 1 }, (_, level) => {
  const steps = CROWNS.length * LEVELS_PER_CROWN
  const next = level < steps ? step(WARDROBE, level + 1, steps) : null
  return {
    id: level,
    name: CROWNS[Math.max(0, Math.ceil(level / LEVELS_PER_CROWN) - 1)] ?? '',
    ...(level
      ? toAttributeColumns(scaleStrength(CROWN, step(WARDROBE, level, steps).gives))
      : { magic: [], magicPars: [] }),
    ...(next && {
      needItem: [materialOf(WARDROBE), Math.max(1, Math.round(next.material * CROWN))] as [string, number],
    }),
  }
})

// ---- drops ----

const droppedItems = [...fashions, ...pets].flatMap(({ item, from, isDropped }) =>
  isDropped ? [[item, from] as const] : [],
)
/** The items of the wardrobe that bosses of a level can drop. */
export const finery = (level: number): Drop[] =>
  [...droppedItems, ...lateFinds].filter(([, from]) => from <= level).map(([item]): Drop => [item, 2])

/** The id of the item that gives a title. */
export const titleItem = ({ id, item }: { id: number; item?: string }): string =>
  item ?? String(300500 + id - 1000)
export { idOf as titleId, titles }
