// The moves of bosses. Each first marks the ground that it will hit, and there is one way to avoid it: step aside, run
// away, come close or keep moving. A move together with an element makes a skill (`SkillCfg.moves.ts`), and each marked
// area is a row of `TrapCfg.moves.ts`.
import type { Mark, ScopePars, TrapRow } from '../../src/combat/tables'

/** The element of a boss: the look of its moves, and the buff that they leave on players. */
interface Element {
  /** The first part of the names of its moves. */
  name: string
  /** The effect on the ground when a move hits, by its id in `content/art/effects.ts`. */
  burst: number
  /** The buff on players who are hit, and its duration in ms. */
  buff?: [id: string, time: number]
  /** The effect on ground that keeps hurting players. */
  burning: number
}
const elements = {
  earth: { name: '裂地', burst: 300603, burning: 300602 },
  blade: { name: '破军', burst: 100501, burning: 300602 },
  fire: { name: '烈焰', burst: 110502, buff: ['GW_ZhuoShao', 3_000], burning: 110202 },
  ice: { name: '寒冰', burst: 110402, buff: ['GW_BingDong', 900], burning: 300602 },
  thunder: { name: '惊雷', burst: 110602, buff: ['GW_XuanYun', 700], burning: 300602 },
  poison: { name: '剧毒', burst: 120103, buff: ['GW_ZhongDu', 4_000], burning: 120103 },
  ghost: { name: '幽冥', burst: 120502, buff: ['GW_ChanRao', 900], burning: 300602 },
} satisfies Record<string, Element>
export type ElementId = keyof typeof elements

/**
 * A shape and its size in cells: `jx` is a rectangle ahead, `sx` a quarter circle, `yx` a square that reaches so far in
 * each direction, `hx` a ring, whose second number is its inner radius.
 */
type Shape = readonly [shape: ScopePars[1][0], length: number, width?: number]
interface Move {
  name: string
  desc: string
  /** The cooldown in ms. */
  cd: number
  /** The distance in cells within which the boss uses it. */
  reach: number
  /** The marks in their order; `area` is a key of `areas`. `Mark` says where and when each of them appears. */
  marks: (Omit<Mark, 'trap'> & { area: string })[]
  /** The marked areas: the shape, the ms between mark and hit, and the share of a player's life that a hit costs. */
  areas: Record<string, { shape: Shape; warning: number; share: number } & Partial<TrapRow>>
  /** The ms for which the boss stands still. */
  holds: number
  /** The cells by which it drags its target towards itself first. */
  pull?: number
}

/** The same mark several times, one every `interval` ms. */
const repeatMark = (count: number, interval: number, mark: Move['marks'][number]): Move['marks'] =>
  Array.from({ length: count }, (_, i) => ({ ...mark, after: i * interval }))

/** The skill by which a boss runs over the marked ground. */
const CHARGE = '30510001'

const moves = {
  slam: {
    name: '崩',
    desc: '脚下的大地片刻之后崩裂，向旁边让开。',
    cd: 10_000,
    reach: 8,
    holds: 1_000,
    marks: [{ area: 'a', placement: 'target' }],
    areas: { a: { shape: ['yx', 2], warning: 1_900, share: 0.7, push: 2 } },
  },
  rain: {
    name: '雨',
    desc: '一处接一处落在脚边，不要停步。',
    cd: 13_000,
    reach: 9,
    holds: 1_200,
    marks: repeatMark(5, 700, { area: 'a', placement: 'target' }),
    areas: { a: { shape: ['yx', 1], warning: 1_300, share: 0.32 } },
  },
  sweep: {
    name: '横扫',
    desc: '扫过身前一大片，绕到身后去。',
    cd: 9_000,
    reach: 4,
    holds: 1_800,
    marks: [{ area: 'a' }],
    areas: { a: { shape: ['sx', 4], warning: 1_800, share: 0.7, push: 1 } },
  },
  charge: {
    name: '冲阵',
    desc: '沿直线猛冲，离开那条线。',
    cd: 12_000,
    reach: 9,
    holds: 1_800,
    marks: [{ area: 'a' }],
    areas: { a: { shape: ['jx', 9, 3], warning: 1_700, share: 0.7, rush: CHARGE } },
  },
  rampage: {
    name: '连冲',
    desc: '连冲三次，每次都会重新瞄准。',
    cd: 20_000,
    reach: 9,
    holds: 4_900,
    // to the target, back again, and then to the side
    marks: [{ area: 'a' }, { area: 'a', after: 1_600, turn: 4 }, { area: 'a', after: 3_200, turn: 2 }],
    areas: { a: { shape: ['jx', 8, 3], warning: 1_500, share: 0.55, rush: CHARGE } },
  },
  burst: {
    name: '震',
    desc: '身边的一切都被震飞，跑远一些。',
    cd: 11_000,
    reach: 4,
    holds: 2_000,
    marks: [{ area: 'a' }],
    areas: { a: { shape: ['yx', 3], warning: 2_000, share: 0.8, push: 2 } },
  },
  halo: {
    name: '环',
    desc: '四周尽毁，只有它身边是安全的。',
    cd: 14_000,
    reach: 7,
    holds: 2_200,
    marks: [{ area: 'a' }],
    areas: { a: { shape: ['hx', 7, 2], warning: 2_200, share: 0.75 } },
  },
  pulse: {
    name: '潮汐',
    desc: '先震开身边，再毁去四周：先退后进。',
    cd: 18_000,
    reach: 6,
    holds: 4_000,
    // first the middle, then the ring around it
    marks: [{ area: 'a' }, { area: 'b', after: 1_900 }],
    areas: {
      a: { shape: ['yx', 2], warning: 1_800, share: 0.55 },
      b: { shape: ['hx', 6, 2], warning: 2_100, share: 0.65 },
    },
  },
  star: {
    name: '八方',
    desc: '先是四正，再是四隅，站到线与线之间。',
    cd: 15_000,
    reach: 7,
    holds: 3_300,
    // a cross, then one between its arms
    marks: [0, 2, 4, 6, 1, 3, 5, 7].map((turn, i) => ({ area: 'a', turn, after: i < 4 ? 0 : 1_700 })),
    areas: { a: { shape: ['jx', 8, 1], warning: 1_600, share: 0.6 } },
  },
  wave: {
    name: '浪',
    desc: '一道道墙向前推进，从旁边绕开，或等它落下再穿过去。',
    cd: 14_000,
    reach: 8,
    holds: 1_700,
    // walls across the way, each two cells further ahead
    marks: [1, 3, 5, 7].map((ahead, i) => ({ area: 'a', ahead, after: i * 550 })),
    areas: { a: { shape: ['jx', 1, 9], warning: 1_500, share: 0.6 } },
  },
  hunt: {
    name: '咒印',
    desc: '每个人脚下都有一个，各自散开。',
    cd: 12_000,
    reach: 9,
    holds: 1_000,
    marks: [{ area: 'a', placement: 'each' }],
    areas: { a: { shape: ['yx', 2], warning: 1_900, share: 0.65 } },
  },
  field: {
    name: '乱坠',
    desc: '四处落下，找一块干净的地方。',
    cd: 14_000,
    reach: 9,
    holds: 1_900,
    marks: [
      { area: 'a', placement: 'target' },
      ...repeatMark(8, 180, { area: 'a', placement: 'any', ahead: 6 }),
    ],
    areas: { a: { shape: ['yx', 1], warning: 1_900, share: 0.55 } },
  },
  pools: {
    name: '泽',
    desc: '脚下留下一片险地，久久不散，不要停留。',
    cd: 12_000,
    reach: 8,
    holds: 800,
    marks: repeatMark(2, 1_300, { area: 'a', placement: 'target' }),
    areas: { a: { shape: ['yx', 2], warning: 1_500, share: 0.16, every: 800, times: 7 } },
  },
  fence: {
    name: '牢',
    desc: '两侧燃起高墙，随后沿着中间冲来。',
    cd: 18_000,
    reach: 8,
    holds: 2_800,
    // a wall on each side, then a charge between them
    marks: [
      { area: 'a', turn: 1 },
      { area: 'a', turn: -1 },
      { area: 'b', after: 1_100 },
    ],
    areas: {
      a: { shape: ['jx', 7, 1], warning: 1_100, share: 0.16, every: 800, times: 5 },
      b: { shape: ['jx', 9, 3], warning: 1_700, share: 0.7, rush: CHARGE },
    },
  },
  drag: {
    name: '锁魂',
    desc: '把人拖到面前，随即震开身边的一切，快跑。',
    cd: 16_000,
    reach: 8,
    holds: 2_100,
    pull: 6,
    marks: [{ area: 'a' }],
    areas: { a: { shape: ['yx', 2], warning: 2_100, share: 0.75 } },
  },
} satisfies Record<string, Move>
export type MoveId = keyof typeof moves

const elementIds = Object.keys(elements) as ElementId[]
const moveIds = Object.keys(moves) as MoveId[]

/** The skill id of the first move in the first element. */
const FIRST_ID = 31_000
/** The skill id of a move in an element. */
export const moveId = (element: ElementId, move: MoveId): number =>
  FIRST_ID + moveIds.indexOf(move) * 10 + elementIds.indexOf(element)

/** All moves in all elements, with the ids of their areas in `TrapCfg`. */
export const bossMoves = moveIds.flatMap(move =>
  elementIds.map(element => ({
    id: moveId(element, move),
    element: elements[element] as Element,
    move: moves[move] as Move,
    areaId: (area: string) => `${element}_${move}_${area}`,
  })),
)
