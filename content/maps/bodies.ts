// How much room each kind of thing takes on a map: where it blocks the way, and where it hides figures behind it. The
// numbers follow the solids in `studio/things`, mostly with a small margin around them, so change them together.
import type { Thing } from './plan'

/** A box around the middle of a thing, in pixels: half its width and depth, and the heights of its bottom and top. */
type Box = readonly [halfWidth: number, halfDepth: number, low: number, high: number]

interface Body {
  /** Ground that nobody can walk on, around the middle of the thing, in pixels. */
  solid: readonly (readonly [halfWidth: number, halfDepth: number])[]
  /** Boxes that hide a figure behind them. */
  hides: readonly Box[]
}

/** A thin thing, which hides nobody. */
const post: Body = { solid: [[22, 20]], hides: [] }
/** A thing that figures walk over, or that is out of their way. */
const none: Body = { solid: [], hides: [] }
/** A tree by half the width of its trunk, and the box of its crown. */
const tree = (trunk: number, crown: Box): Body => ({ solid: [[trunk, trunk]], hides: [crown] })

/** The options of things that their room depends on. Each kind has only some of them. */
type Sizes = {
  width: number
  depth: number
  length: number
  /** Height of the ground floor's walls. */
  wall?: number
  floors: number
  height?: number
  round?: boolean
  broken?: boolean
}

/** How much room each kind of thing takes, without the `pillars` of gates and colonnades. */
const bodies: Record<Thing['kind'], Body | ((o: Sizes) => Body)> = {
  house: ({ width, depth, wall = 205, floors = 1 }) => {
    const top = wall + 16
    return {
      solid: [[width / 2 + 22, depth / 2 + 24]],
      // the walls, then the roof, which is wider, with the upper floor if there is one
      hides: [
        [width / 2 + 18, depth / 2, 0, top],
        [width / 2 + 30, depth / 2 + 26, top, top + (floors > 1 ? 240 : 50)],
      ],
    }
  },
  pavilion: o => ({
    solid: [[o.width / 2 + 24, o.width / 2 + 24]],
    hides: [[o.width / 2 + 24, o.width / 2 + 20, 176, 240]],
  }),
  cityWall: o => ({
    solid: [[o.length / 2, 54]],
    hides: [[o.length / 2, 45, 0, (o.height ?? 190) + 20]],
  }),
  cityGate: o => ({
    solid: [],
    // the wall from the arch of the passage up, then the hall on top
    hides: [
      [o.width / 2, 92, 130, 255],
      [o.width * 0.4, 80, 255, 480],
    ],
  }),
  bastion: o => ({ solid: [[84, 84]], hides: [[78, 78, 0, (o.height ?? 240) + 40]] }),
  gatehouse: {
    solid: [],
    // the gallery over the passage, then the whole gate: a box can't leave the passage out
    hides: [
      [158, 46, 176, 260],
      [300, 76, 0, 290],
    ],
  },
  rubble: { solid: [[60, 38]], hides: [] },
  catapult: { solid: [[100, 46]], hides: [[90, 30, 40, 140]] },
  stakes: o => ({ solid: [[(o.length ?? 150) / 2, 24]], hides: [] }),
  rack: { solid: [[64, 22]], hides: [] },
  dummy: post,
  drum: { solid: [[46, 32]], hides: [] },
  standard: post,
  marquee: { solid: [[116, 112]], hides: [[112, 100, 0, 150]] },
  swords: { solid: [[46, 28]], hides: [] },
  brazier: post,
  palaceWall: o => ({
    solid: [[o.length / 2, 30]],
    hides: [[o.length / 2, 30, 0, (o.height ?? 128) + 26]],
  }),
  column: { solid: [[25, 25]], hides: [] },
  colonnade: o => ({ solid: [], hides: [[o.length / 2, 10, 150, 190]] }),
  screen: { solid: [[90, 18]], hides: [[86, 8, 0, 128]] },
  throne: { solid: [[172, 90]], hides: [[100, 50, 0, 190]] },
  mirror: { solid: [[40, 20]], hides: [[38, 8, 0, 115]] },
  feast: { solid: [[60, 36]], hides: [] },
  archway: o => ({ solid: [], hides: [[o.width / 2, 20, 130, 250]] }),
  bridge: none,
  broadTree: tree(26, [96, 76, 130, 300]),
  pine: tree(24, [84, 50, 110, 320]),
  willow: tree(26, [104, 84, 90, 270]),
  bamboo: { solid: [[58, 42]], hides: [[62, 44, 0, 290]] },
  bush: { solid: [[44, 22]], hides: [] },
  reeds: none,
  lotus: none,
  tuft: none,
  rock: { solid: [[46, 36]], hides: [] },
  crystal: { solid: [[42, 34]], hides: [] },
  stalagmite: { solid: [[34, 26]], hides: [] },
  stall: { solid: [[90, 44]], hides: [[86, 40, 0, 170]] },
  goods: { solid: [[66, 32]], hides: [] },
  lamp: post,
  well: { solid: [[52, 46]], hides: [[56, 28, 100, 160]] },
  lion: { solid: [[30, 36]], hides: [[24, 26, 0, 120]] },
  censer: { solid: [[78, 74]], hides: [[50, 46, 20, 120]] },
  stele: { solid: [[38, 22]], hides: [] },
  banner: post,
  tent: { solid: [[88, 62]], hides: [[80, 40, 0, 90]] },
  hearth: { solid: [[44, 44]], hides: [] },
  logs: { solid: [[56, 26]], hides: [] },
  fence: o => ({ solid: [[o.length / 2, 12]], hides: [] }),
  boat: none,
  pagoda: o => ({
    solid: [[o.width / 2 + 46, o.width / 2 + 48]],
    // the ground floor with its roof, then the floors above
    hides: [
      [o.width / 2 + 28, o.width / 2 + 20, 0, 230],
      [o.width / 2, o.width / 2, 230, 200 + o.floors * 100],
    ],
  }),
  tea: { solid: [[62, 56]], hides: [[66, 60, 130, 160]] },
  planter: o => ({ solid: [[o.round ? 24 : 46, 22]], hides: [] }),
  carpet: none,
  trigrams: none,
  crops: o => ({ solid: [[o.width / 2, o.depth / 2]], hides: [] }),
  cart: { solid: [[56, 34]], hides: [] },
  notices: { solid: [[60, 18]], hides: [[64, 16, 40, 130]] },
  seal: none,
  innerWall: o => ({
    solid: [[o.length / 2, 30]],
    hides: [[o.length / 2, 18, 0, 160]],
  }),
  chainedPillar: o => ({ solid: [[46, 44]], hides: [[26, 26, 0, o.height ?? 230]] }),
  chain: none,
  bell: { solid: [[86, 34]], hides: [[76, 30, 50, 190]] },
  cresset: { solid: [[34, 32]], hides: [] },
  bookshelf: { solid: [[72, 26]], hides: [[70, 18, 0, 150]] },
  cage: { solid: [[74, 54]], hides: [[66, 46, 0, 120]] },
  stairway: o => ({ solid: [[o.width / 2 + 16, 110]], hides: [] }),
  charms: o => ({ solid: [[o.length / 2 + 10, 14]], hides: [] }),
  guardian: { solid: [[40, 36]], hides: [[28, 22, 0, 190]] },
  scrolls: none,
  crane: { solid: [[24, 12]], hides: [] },
  jadeColumn: o => ({
    solid: [[44, 40]],
    hides: [[26, 24, 0, o.broken ? 110 : 280]],
  }),
  heavenGate: o => ({ solid: [], hides: [[o.width / 2, 30, 200, 360]] }),
  armillary: { solid: [[92, 86]], hides: [[76, 60, 30, 200]] },
  zither: { solid: [[88, 20]], hides: [] },
  thunderPillar: { solid: [[40, 36]], hides: [[24, 22, 0, 220]] },
  islet: none,
}

/**
 * The pillars of gates and colonnades, between which figures can walk. `x` is their distance from the middle of the
 * thing, in pixels.
 */
function pillars(thing: Thing): [x: number, halfWidth: number, halfDepth: number][] {
  const { width } = thing.options as Sizes
  if (thing.kind === 'cityGate') {
    const halfPassage = 74
    // half the width of the wall on each side of the passage
    const halfWall = (width / 2 - halfPassage) / 2
    return [-1, 1].map(side => [side * (width / 2 - halfWall), halfWall, 100])
  }
  // its two towers
  if (thing.kind === 'gatehouse') return [-1, 1].map(side => [side * 224, 78, 80])
  if (thing.kind === 'colonnade') {
    const { length } = thing.options as Sizes
    const count = Math.max(1, Math.round(length / 150))
    return Array.from({ length: count + 1 }, (_, i) => [-length / 2 + (length * i) / count, 22, 22])
  }
  // two pillars on each side, at these parts of half the width
  if (thing.kind === 'heavenGate') return [-1, -0.5, 0.5, 1].map(part => [(part * width) / 2, 36, 42])
  if (thing.kind === 'archway') return [-1, -0.56, 0.56, 1].map(part => [(part * width) / 2, 18, 26])
  return []
}

/** How much room a thing takes before it is turned and scaled. */
export function bodyOf(thing: Thing): Body {
  const body = bodies[thing.kind]
  return typeof body === 'function' ? body(thing.options as Sizes) : body
}

/** The ground that a thing blocks: boxes by their middle, in pixels from the thing's. */
export function footprints(thing: Thing): { x: number; y: number; halfWidth: number; halfDepth: number }[] {
  return [
    ...bodyOf(thing).solid.map(([halfWidth, halfDepth]) => ({ x: 0, y: 0, halfWidth, halfDepth })),
    ...pillars(thing).map(([x, halfWidth, halfDepth]) => ({ x, y: 0, halfWidth, halfDepth })),
  ]
}
