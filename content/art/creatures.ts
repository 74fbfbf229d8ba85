// Monsters of the first levels, townspeople, things to gather, pets and partners.
// Columns of `model`: name, model id, size compared to a player, height in pixels, shader, moves.
import { ActionType } from '../../src/world/figures/CritterConst'
import { acting, watchful, withSharedMoves } from './gaits'
import { enlarged, moving, peopleCanvas, view } from './heroes'
import {
  BEAST,
  type BeastLook,
  FIEND,
  type FigureLook,
  HAIR,
  HELD,
  mageMan,
  mageWoman,
  plainMan,
  plainWoman,
  THING,
  taoistMan,
  taoistWoman,
  type WalkerLook,
  warriorMan,
} from './kinds'
import * as colors from './palettes'
import { rgb } from './palettes'
import { type Move, PLAYER_HEIGHT, type Recipe } from './recipe'
import { axes, type V3 } from './skeleton'
import type { Uniforms } from './studio/easel'
import { named, type Part, shader, together } from './studio/Studio'

const { sin, cos, PI } = Math

/** The canvas for a figure of `size` times a player's. */
const canvas = (source: string, size = 1) => ({
  ...peopleCanvas,
  shader: source,
  width: Math.ceil(peopleCanvas.width * size),
  height: Math.ceil(peopleCanvas.height * size),
  feet: [Math.ceil(peopleCanvas.feet[0] * size), Math.ceil(peopleCanvas.feet[1] * size)] as const,
  scale: peopleCanvas.scale * size,
  // large figures have thicker outlines
  ink: size > 1.5 ? 1.5 : 1.1,
})

/**
 * The recipe of a figure on the map. `size` is compared to a player, `height` is that of its picture in pixels, and
 * `source` is its shader.
 */
export const model = (
  name: string,
  id: number,
  size: number,
  height: number,
  source: string,
  moves: Record<number, Move>,
): Recipe => ({
  name,
  id: String(id),
  layer: 'cloth',
  height,
  canvas: canvas(source, size),
  moves,
  turns: true,
})

// ---- upright monsters, on the people's skeleton
/**
 * The moves of an upright monster. With `aside` it holds its weapon aside while it stands, so that the face is visible.
 */
export const upright = (paints: Uniforms, { aside = false } = {}) => acting(paints, aside ? {} : watchful)
/** The shader of an upright monster (`FIEND`) with a weapon (`HELD`). */
export const fiend = (kind: number, weapon: number) =>
  shader(['shapes', 'skeleton', ...together(['weapon', 'fiend']), 'solid'], {
    KIND: kind,
    WEAPON: weapon,
  })
/** The colours of a weapon, for a figure that holds it. */
export const armedWith = (paints: Uniforms) => named('weapon', paints)
const treeBody = shader(['shapes', 'skeleton', 'fiend', 'solid'], { KIND: FIEND.tree })
const apeBody = shader(['shapes', 'skeleton', 'fiend', 'solid'], { KIND: FIEND.ape })
/** The head of an ox on the body of a warrior. */
const oxBody = shader(['shapes', 'skeleton', ...together(['hero', 'weapon', 'fiend']), 'solid'], {
  KIND: FIEND.ox,
  WEAPON: HELD.axe,
  ...warriorMan,
  TIER: 2,
  HEADLESS: 1,
  BULK: '.028',
})
const oxDress = {
  ...colors.dress.warrior2,
  Skin: '#7a3a2c',
  Brow: '#2a1420',
  Cloth: '#7c1620',
  Inner: '#33303f',
}

// ---- animals
/** The shader's inputs for an animal that doesn't move; glsl/animal.glsl explains them. */
const still = { uWalk: 0, uMove: 0, uStrike: 0, uHurt: 0, uDead: 0, uBreath: 0, uWave: 0 }
/**
 * How dead animals lie, crawling ones on their backs and others on their sides: the angle, and the height of their
 * middle.
 */
const falls = { walks: [1.5, 0.17], flies: [1.5, 0.07], crawls: [2.9, 0.56] } as const
/** The moves of an animal in these colours. The last parameter is for those that lie in their own way when dead. */
export function animal(
  paints: Uniforms,
  gait: keyof typeof falls = 'walks',
  [fallAngle, fallHeight]: readonly [angle: number, height: number] = falls[gait],
): Record<number, Move> {
  /** All inputs of the shader: these ones, and the rotation and place of the whole animal. */
  const inputs = (values: Uniforms, root: V3 = [0, 0, 0], rootAt: V3 = [0, 0, 0]): Uniforms => ({
    ...paints,
    ...still,
    uTilt: view.tilt,
    uRoot: axes(root).flat(),
    uRootAt: rootAt,
    ...values,
  })
  /** Flying animals beat their wings in each move, by the same input as the steps of others. */
  const wings = (t: number) => (gait === 'flies' ? t : 0)
  /** How far forward the animal is in its blow: it draws back to -1, darts forward to 1, and returns. */
  const strike = (t: number) => {
    if (t < 0.3) return -sin((t / 0.3) * PI * 0.5)
    return t < 0.5 ? -1 + (t - 0.3) * 10 : 1 - (t - 0.5) * 1.7
  }
  return withSharedMoves({
    [ActionType.Stand]: {
      frames: 8,
      loop: true,
      at: t => inputs({ uWalk: wings(t), uBreath: (1 - cos(2 * PI * t)) / 2 }),
    },
    [ActionType.WALK]: { frames: 8, loop: true, at: t => inputs({ uWalk: t, uMove: 1 }) },
    [ActionType.HURTED]: {
      frames: 2,
      at: t => inputs({ uHurt: 1 - t * 0.4 }, [-0.2 + t * 0.12, 0, 0], [0, 0, -0.08 + t * 0.04]),
    },
    [ActionType.DIE]: {
      frames: 6,
      at: t =>
        inputs(
          // the wings of a falling animal don't move
          { uHurt: 1, uDead: t, uWalk: wings(0.2) },
          [-0.15 * sin(t * PI), 0, fallAngle * t * t],
          [-0.12 * t, fallHeight * t, 0],
        ),
    },
    [ActionType.ATTACK]: {
      frames: 6,
      at: t =>
        inputs(
          { uStrike: strike(t), uWalk: wings(t) },
          [0.12 * strike(t), 0, 0],
          [0, 0, 0.16 * Math.max(0, strike(t))],
        ),
    },
  })
}
/** The shader of an animal (`BEAST`). */
export const beast = (kind: number, look: BeastLook = {}) =>
  shader(['shapes', 'beast', 'solid'], { KIND: kind, ...look })
/** The shader of an animal on four legs (`WALKER`). */
export const walker = (kind: number, look: WalkerLook = {}) =>
  shader(['shapes', 'walkers', 'solid'], { KIND: kind, ...look })

export const monsters: Recipe[] = [
  model('wolf', 601101, 1.05, 76, beast(BEAST.wolf), animal(colors.beast.wolf)),
  model('tiger', 601100, 1.2, 90, beast(BEAST.wolf, { TIGER: 1 }), animal(colors.beast.tiger)),
  model(
    'imp',
    601102,
    0.8,
    84,
    fiend(FIEND.imp, HELD.club),
    upright({ ...colors.fiend.imp, ...armedWith(colors.weapon.club) }),
  ),
  model(
    'skeleton',
    601104,
    1,
    112,
    fiend(FIEND.bones, HELD.sabre),
    upright({ ...colors.fiend.bones, ...armedWith(colors.weapon.rust) }),
  ),
  model('spider', 601105, 1.05, 62, beast(BEAST.spider), animal(colors.beast.spider, 'crawls')),
  model('treant', 601106, 1.15, 150, treeBody, upright(colors.fiend.tree)),
  model('fire-crow', 601107, 1.05, 92, beast(BEAST.bird), animal(colors.beast.crow, 'flies')),
  model('ape', 601103, 1.05, 112, apeBody, upright(colors.fiend.ape)),
  model(
    'ox-general',
    602101,
    1.95,
    218,
    oxBody,
    upright(
      { ...colors.fiend.ox, ...armedWith(colors.weapon.axe), ...named('hero', colors.paints(oxDress)) },
      { aside: true },
    ),
  ),
]

// ---- townspeople, who only stand
/** The moves of townspeople: only standing. */
export const standing = (paints: Uniforms) =>
  Object.fromEntries(Object.entries(moving(paints)).filter(([action]) => Number(action) === ActionType.Stand))

type Hair = keyof typeof colors.townHair
/** The columns: name, model id, hair, what is drawn, colours of the weapon. */
function townsman(
  name: keyof typeof colors.town,
  id: number,
  hair: Hair,
  look: FigureLook,
  weapon?: Uniforms,
) {
  const parts: Part[] = weapon ? ['hero', 'hair', 'weapon'] : ['hero', 'hair']
  const source = shader(['shapes', 'skeleton', ...together(parts), 'solid'], { TIER: 1, ...look })
  const paints = {
    ...named('hero', colors.paints(colors.town[name])),
    ...named('hair', colors.townHair[hair]),
  }
  return model(
    name,
    id,
    1,
    PLAYER_HEIGHT,
    source,
    standing({ ...paints, ...(weapon ? armedWith(weapon) : {}) }),
  )
}
export const people: Recipe[] = [
  townsman(
    'elder',
    603101,
    'white',
    { ...taoistMan, STYLE: HAIR.topknot, BEARD: '.14', WEAPON: HELD.cane },
    colors.weapon.cane,
  ),
  townsman('merchant', 603102, 'girl', { ...mageWoman, STYLE: HAIR.buns }),
  townsman('healer', 603121, 'jet', { ...taoistWoman, STYLE: HAIR.buns }),
  townsman('herbalist', 603122, 'chestnut', { ...mageWoman, STYLE: HAIR.bunsWithHat }),
  townsman('dealer', 603123, 'black', { ...mageMan, STYLE: HAIR.topknot, BEARD: '.05' }),
  townsman('lord', 603124, 'white', { ...warriorMan, STYLE: HAIR.topknot, BEARD: '.08', TIER: 2 }),
  townsman('envoy', 603125, 'brown', { ...taoistMan, STYLE: HAIR.topknot }),
  townsman(
    'keeper',
    603126,
    'grey',
    { ...taoistMan, STYLE: HAIR.topknotWithHat, BEARD: '.10', WEAPON: HELD.cane },
    colors.weapon.cane,
  ),
  townsman(
    'guard',
    603103,
    'black',
    { ...warriorMan, STYLE: HAIR.topknot, WEAPON: HELD.spear },
    colors.weapon.spear,
  ),
  townsman(
    'smith',
    603104,
    'brown',
    { ...plainMan, STYLE: HAIR.topknot, BEARD: '.01', WEAPON: HELD.hammer },
    colors.weapon.hammer,
  ),
  townsman(
    'hunter',
    603131,
    'grey',
    { ...plainMan, STYLE: HAIR.topknot, BEARD: '.08', WEAPON: HELD.spear },
    colors.weapon.spear,
  ),
  townsman(
    'woodman',
    603132,
    'black',
    { ...plainMan, STYLE: HAIR.topknotWithHat, BEARD: '.05', WEAPON: HELD.axe },
    colors.weapon.woodaxe,
  ),
  townsman(
    'swordsmith',
    603133,
    'chestnut',
    { ...plainWoman, STYLE: HAIR.buns, WEAPON: HELD.hammer },
    colors.weapon.hammer,
  ),
]

// ---- things and pets
/** Kinds of things without moving parts. */
const MOTIONLESS: readonly number[] = [THING.chest, THING.household, THING.arms, THING.throne]

/** A thing to gather or a piece of furniture. The columns: name, model id, kind, size, height in pixels, colours. */
const thing = (
  name: string,
  id: number,
  kind: number,
  size: number,
  height: number,
  paints: Uniforms = {},
): Recipe => ({
  ...model(name, id, size, height, shader(['shapes', 'thing', 'solid'], { KIND: kind }), {
    [ActionType.Stand]: {
      frames: 8,
      loop: true,
      at: t => ({
        ...colors.thing,
        ...paints,
        uWave: MOTIONLESS.includes(kind) ? 0 : t,
        uTilt: view.tilt,
        // a little to the side, so that it doesn't look flat
        uRoot: axes([0, 0.25, 0]).flat(),
        uRootAt: [0, 0, 0],
      }),
    },
  }),
  turns: false,
})
/** The things on the map: what players gather, and furniture. */
export const mapThings: Recipe[] = [
  thing('herb', 604101, THING.herb, 0.9, 44),
  thing('ore', 604102, THING.ore, 1, 56),
  thing('chest', 604103, THING.chest, 0.95, 50),
  thing('camp-fire', 604104, THING.campfire, 1, 64),
  thing('white-banner', 604105, THING.banner, 1, 130, { uLacquer: rgb('#d8cfb8') }),
  thing('red-banner', 604106, THING.banner, 1, 130, { uLacquer: rgb('#b02a20') }),
  thing('statue', 604107, THING.statue, 1, 120),
  thing('household', 604108, THING.household, 1, 46, {
    uStone: rgb('#5a6270'),
    uMetal: rgb('#8f98a6'),
    uLacquer: rgb('#c8583c'),
    uWood: rgb('#f4e8d0'),
  }),
  thing('candles', 604109, THING.candles, 1, 60, { uLacquer: rgb('#f0d9b4') }),
  thing('sealed-stone', 604110, THING.sealedStone, 1, 58, { uLacquer: rgb('#f4c53e') }),
  thing('arms', 604111, THING.arms, 0.95, 78, { uMetal: rgb('#a9b6c6') }),
  thing('fire-crystals', 604112, THING.ore, 1, 56, { uShine: rgb('#ff3604'), uStone: rgb('#5c4038') }),
  thing('jade', 604113, THING.ore, 1, 56, { uShine: rgb('#4fd894'), uStone: rgb('#6f7a70') }),
  thing('gold-ore', 604114, THING.ore, 1, 56, { uShine: rgb('#ffc02a'), uStone: rgb('#7c6448') }),
  thing('iron-ore', 604115, THING.ore, 1, 56, { uShine: rgb('#7f93b8'), uStone: rgb('#3f444e') }),
  thing('coral', 604116, THING.coral, 1, 60),
  thing('throne', 604117, THING.throne, 1, 140, { uLacquer: rgb('#8a6a5c') }),
  thing('red-throne', 604118, THING.throne, 1, 140),
  thing('pearl', 604119, THING.pearl, 0.9, 50, { uShine: rgb('#b890ff') }),
]
export const pets: Recipe[] = [
  model('fox', 605101, 0.8, 76, beast(BEAST.fox), animal(colors.beast.fox)),
  model('turtle', 605102, 0.75, 46, beast(BEAST.turtle), animal(colors.beast.turtle)),
  model('hare', 605103, 0.82, 62, shader(['shapes', 'hare', 'solid']), animal(colors.beast.hare)),
  model('fire-bird', 605104, 0.68, 62, beast(BEAST.bird), animal(colors.beast.fireBird, 'flies')),
]
/** Creatures that fight beside players, first young and then grown up. */
export const partners: Recipe[] = [
  model('tiger-cub', 605201, 0.78, 62, beast(BEAST.wolf, { TIGER: 1 }), animal(colors.beast.tiger)),
  model('white-tiger', 605202, 1.1, 84, beast(BEAST.wolf, { TIGER: 1 }), animal(colors.beast.tiger)),
  model('luan', 605203, 0.95, 86, beast(BEAST.bird), animal(colors.beast.luan, 'flies')),
  model('snow-fox', 605204, 0.95, 88, beast(BEAST.fox), animal(colors.beast.snowFox)),
  model('abyss-beast', 605205, 1.05, 78, beast(BEAST.wolf), animal(colors.beast.abyss)),
  model('sun-luan', 605213, 1.12, 98, beast(BEAST.bird), animal(colors.beast.sunLuan, 'flies')),
  model('moon-fox', 605214, 1.12, 100, beast(BEAST.fox), animal(colors.beast.moonFox)),
  model('abyss-lord', 605215, 1.24, 90, beast(BEAST.wolf), animal(colors.beast.warlord)),
]
/** The large versions for windows, enlarged more than people, since these are small. */
export const largePets = [...pets, ...partners].map(small => enlarged(small, 2.8))
