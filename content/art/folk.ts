// Monsters of the grounds beyond the first that walk upright: soldiers, robbers, ghosts, golems.
import { demon, dressed, haired } from './bosses'
import { held, model, upright } from './creatures'
import { acting, flat, floats, hops, rooted, shoots, strolls } from './gaits'
import * as colors from './palettes'
import type { Recipe } from './recipe'
import { named, shader, together } from './studio/Studio'

const { paints, weapon } = colors

type Dress = { JOB: number; SEX: 0 | 1; TIER?: 1 | 2 }
const plain: Dress = { JOB: 0, SEX: 1 }
const armour: Dress = { JOB: 1, SEX: 1 }
const robe: Dress = { JOB: 2, SEX: 1 }

// ---- people, with or without hair, and what they wear on top
const parts = {
  hero: 19,
  hair: 29,
  weapon: 49,
  winged: 59,
  plumed: 59,
  golem: 69,
  fiend: 79,
  wear: 99,
  regalia: 119,
  steed: 139,
}
export const dress = (
  names: readonly (keyof typeof parts)[],
  look: Dress & Record<string, number | string>,
) => {
  const used = Object.entries(parts).filter(([name]) => names.includes(name as keyof typeof parts))
  return shader(['shapes', 'skeleton', ...together(Object.fromEntries(used)), 'solid'], { TIER: 1, ...look })
}
/** Cloth, its ornaments, what shines, iron. */
export const worn = (Felt: string, Trimming: string, Glint: string, Steel = '#8a94a8') =>
  paints({ Felt, Trimming, Glint, Steel })

/** Blade, its edge, metal, grip, stone, tassel. */
export const arm = (...[Blade = '', Edge = '', Metal = '', Wrap = '', Gem = '', Tassel = '']: string[]) =>
  held(paints({ Blade, Edge, Metal, Wrap, Gem, Tassel }))

// ---- the jailers of hell: one uniform under the heads of beasts
const jailer = (kind: number, carries: number) =>
  dress(['hero', 'weapon', 'fiend'], {
    ...armour,
    KIND: kind,
    HEAD: 1,
    HEADLESS: 1,
    WEAPON: carries,
    BULK: '.024',
  })
const jail = (hide: string, pale: string, mane: string, rein: string) => ({
  ...demon(hide, pale, mane, '#ffd23a', rein, '#f2e3c0'),
  ...dressed(hide, '#1f2a4c', '#3f4a6c', '#d8dce8', '#c2a04a', '#e8e4d8', '#181c2c', '#5fffc0'),
  ...arm('#b0bac8', '#ffffff', '#c2a04a', '#4a2c24', '#5fffc0', '#e8e4d8'),
})

// ---- what only stands on the people's skeleton
const body = (name: string, more = {}) => shader(['shapes', 'skeleton', name, 'solid'], more)
const golem = (kind: number) => body('golem', { KIND: kind })
const rock = (Rock: string, Crust: string, Seam: string, EyeLight: string) =>
  paints({ Rock, Crust, Seam, EyeLight })

const spirit = (kind: number) => body('spirit', { KIND: kind })
/** What it is made of, its darker part, its shine, hair or ornaments, eyes. */
const ether = (...[Veil = '', Depth = '', Shine = '', Tress = '', EyeLight = '']: string[]) =>
  paints({ Veil, Depth, Shine, Tress, EyeLight })

/** `halo` is how far the light of what glows reaches. */
const one = (
  name: string,
  id: number,
  size: number,
  source: string,
  moves: Recipe['moves'],
  { halo = 0, quality = 0.2 } = {},
): Recipe => {
  const drawn = model(name, id, size, Math.round(112 * size), source, moves)
  return { ...drawn, canvas: { ...drawn.canvas, halo }, quality }
}

export const folk: Recipe[] = [
  one(
    'biting-flower',
    601115,
    1,
    body('flower'),
    acting(
      paints({ Petal: '#e0408c', Heart: '#8a1440', Stem: '#4a8a3a', Leaf: '#3fa04a', EyeLight: '#ffe84a' }),
      rooted,
    ),
  ),
  one(
    'black-robber',
    601112,
    0.95,
    dress(['hero', 'weapon', 'wear'], { ...plain, WEAR: 1, WEAPON: 1 }),
    upright({
      ...dressed('#e8b890', '#2c2a38', '#5a5668', '#8a1c24', '#b8a078', '#b8202c', '#1c1a24', '#e0a030'),
      ...worn('#262430', '#c22430', '#ffffff'),
      ...held(weapon.sabre),
    }),
  ),
  one('stone-golem', 601111, 1.1, golem(1), upright(rock('#8c93a0', '#6f9a58', '#5ff0ff', '#8ffaff'))),
  one(
    'clay-soldier',
    601117,
    1.05,
    dress(['hero', 'weapon', 'wear'], { ...armour, WEAR: 6, WEAPON: 11, GAZE: 1, BULK: '.010' }),
    upright(
      {
        ...dressed('#b99272', '#8f6a50', '#a58064', '#cfae8a', '#c99a5a', '#7c4434', '#6e5242', '#5ff0c8'),
        ...worn('#7d5f4c', '#b5462f', '#5ff0c8'),
        ...arm('#4f8a74', '#9fe0c0', '#d8a050', '#6a3f28', '#5ff0c8', '#a33a24'),
      },
      { aside: true },
    ),
  ),
  one(
    'hopping-corpse',
    601118,
    1,
    dress(['hero', 'wear'], { ...robe, WEAR: 3, GAZE: 1 }),
    acting(
      {
        ...dressed('#9fc4a0', '#27406a', '#c8b070', '#14203c', '#d8a840', '#7c1c28', '#14141c', '#ff3a2a'),
        ...worn('#1c1c28', '#b8202c', '#ffd24a'),
      },
      hops,
    ),
  ),
  one(
    'ghost',
    601108,
    1.05,
    spirit(1),
    acting(ether('#f4f8ff', '#a8c0ec', '#7fe6ff', '#2a2c48', '#ff4a5a'), floats),
  ),
  one(
    'desert-robber',
    601121,
    1,
    dress(['hero', 'weapon', 'wear'], { ...plain, WEAR: 2, WEAPON: 1 }),
    upright({
      ...dressed('#c98a5a', '#e8d8b0', '#b8402c', '#2f7a7c', '#e0a840', '#b8402c', '#6a4428', '#3a2414'),
      ...worn('#f2e6c8', '#c2482c', '#3fd0c0'),
      ...held(weapon.sabre),
    }),
  ),
  one(
    'wind-spirit',
    601124,
    0.95,
    spirit(3),
    acting(ether('#dcecf2', '#4f86aa', '#ffffff', '#b8935a', '#3ff0ff'), floats),
  ),
  one(
    'sea-demon',
    601126,
    1,
    dress(['hero', 'weapon', 'fiend', 'wear'], {
      ...armour,
      KIND: 1,
      HEAD: 1,
      HEADLESS: 1,
      WEAR: 7,
      WEAPON: 10,
      BULK: '.018',
    }),
    upright(
      {
        ...demon('#2f8fa8', '#c0f0e0', '#0c2438', '#ffe04a', '#e8502c', '#f2e3c0'),
        ...dressed('#2f8fa8', '#1c4a6a', '#e8804a', '#ffd98a', '#f0b84a', '#d8402c', '#1f5a6c', '#5ff0c8'),
        ...worn('#f0582c', '#ffb84a', '#5ff0c8'),
        ...arm('#c8d8e0', '#ffffff', '#f0b84a', '#2c4a5a', '#5ff0c8', '#e8402c'),
      },
      { aside: true },
    ),
    { quality: 0.14 },
  ),
  one('lava-golem', 601129, 1.1, golem(2), upright(rock('#4a3a40', '#2c2028', '#ff5a1a', '#ffe27a'))),
  one(
    'rebel-spearman',
    601131,
    1,
    dress(['hero', 'weapon', 'wear'], { ...armour, WEAR: 4, WEAPON: 7 }),
    upright(
      {
        ...dressed('#e8b890', '#8a1c24', '#5a6070', '#c8a860', '#a8b0bc', '#c22430', '#2c2430', '#4a2a20'),
        ...worn('#d8262c', '#d8b050', '#ffb03c', '#78828f'),
        ...held(weapon.spear),
      },
      { aside: true },
    ),
  ),
  one(
    'rebel-crossbowman',
    601132,
    1,
    dress(['hero', 'hair', 'weapon'], { ...plain, STYLE: 3, WEAPON: 12 }),
    acting(
      {
        ...dressed('#e8b890', '#4a6a4c', '#c8b890', '#a3302c', '#c8a860', '#a3302c', '#4a3428', '#3a2a1c'),
        ...haired('#2a2024', '#6a5a5c', '#c8a860', '#a3302c', '#a3302c'),
        ...arm('#c8d0dc', '#ffffff', '#d89a3c', '#7a4a2c', '#ff8a3c', '#f2ead0'),
      },
      shoots,
    ),
  ),
  one(
    'heavy-guard',
    601133,
    1.08,
    dress(['hero', 'weapon', 'wear'], { ...armour, TIER: 2, HEADLESS: 1, WEAR: 5, WEAPON: 6, BULK: '.040' }),
    upright(
      {
        ...dressed('#3a3f50', '#2a2438', '#4a5268', '#e0b050', '#e0b050', '#a3202c', '#2a2c3a', '#ff5a2a'),
        ...worn('#c22430', '#e0b050', '#ff5a2a', '#4a5268'),
        ...arm('#5a6278', '#a8b0c0', '#e0b050', '#4a2c24', '#ff5a2a', '#c22430'),
      },
      { aside: true },
    ),
    { quality: 0.14 },
  ),
  one(
    'lantern-ghost',
    601136,
    1,
    spirit(4),
    acting(ether('#e8321c', '#3a0c14', '#ffc24a', '#d81c3a', '#fff0a0'), floats),
    { halo: 5 },
  ),
  one(
    'painted-lady',
    601134,
    0.96,
    dress(['hero', 'hair', 'weapon'], { JOB: 2, SEX: 0, STYLE: 2, WEAPON: 13 }),
    acting(
      {
        ...dressed('#fff4f2', '#f6c8d4', '#fffafa', '#b02c54', '#f0cf7a', '#5cb8a8', '#7c2c48', '#ff4a7a'),
        ...haired('#241a30', '#8a6ab0', '#f0cf7a', '#ff8ab8', '#ff8ab8'),
        ...arm('#d8304a', '#ffe8d8', '#f0cf7a', '#6a3a2c', '#ffffff', '#d8304a'),
      },
      strolls,
    ),
    { quality: 0.14 },
  ),
  one(
    'paper-man',
    601137,
    0.9,
    spirit(5),
    flat(upright(ether('#ffd95a', '#c01c18', '#ffffff', '#f08a6a', '#c01c18'))),
  ),
  one('bronze-man', 601138, 1.15, golem(3), upright(rock('#c8883c', '#f0c050', '#8a2c24', '#fff0a0'))),
  one(
    'chained-demon',
    601139,
    1.05,
    dress(['hero', 'weapon', 'wear'], { ...plain, WEAR: 8, WEAPON: 14, GAZE: 1, BULK: '.022' }),
    upright({
      ...dressed('#8fae8a', '#6a5a4c', '#8fae8a', '#3a3430', '#8a94a0', '#4a3a34', '#6f8c6c', '#ff4a2a'),
      ...worn('#3a2438', '#a8743c', '#efe2c0', '#7c8698'),
      ...arm('#98a2b4', '#ffffff', '#98a2b4', '#3c4250', '#ffffff', '#ffffff'),
    }),
  ),
  one(
    'headless-general',
    601144,
    1.15,
    dress(['hero', 'weapon', 'wear'], { ...armour, TIER: 2, HEADLESS: 1, WEAR: 9, WEAPON: 1, BULK: '.022' }),
    upright({
      ...dressed('#5a6a64', '#2c4a4c', '#6a7468', '#c8a860', '#b8a060', '#7c2430', '#28302e', '#5fffc0'),
      ...worn('#b8c8b4', '#b8a060', '#5fffc0', '#6a7468'),
      ...held(weapon.sabre),
    }),
  ),
  one(
    'horse-jailer',
    601146,
    1.1,
    jailer(6, 11),
    upright(jail('#b8b0b4', '#e0c8bc', '#1c1824', '#c2a04a'), { aside: true }),
  ),
  one(
    'ox-jailer',
    601147,
    1.08,
    jailer(4, 10),
    upright(jail('#6a4438', '#c89a84', '#1c1418', '#c2a04a'), { aside: true }),
  ),
  one(
    'merman',
    601148,
    0.96,
    dress(['hero', 'hair', 'weapon', 'wear'], {
      JOB: 0,
      SEX: 0,
      STYLE: 2,
      WEAR: 10,
      WEAPON: 3,
      LEGLESS: 1,
    }),
    acting(
      {
        ...dressed('#d8f0f0', '#3fb8c8', '#d8f0f0', '#f0cf7a', '#f0cf7a', '#f0cf7a', '#1f6a8c', '#1f9cc0'),
        ...haired('#2a6ad0', '#8fe0ff', '#f0cf7a', '#7fe6ff', '#ffb0c8'),
        ...worn('#1f9cb0', '#ff9a8a', '#f0cf7a'),
        ...arm('#ffffff', '#ffffff', '#f0cf7a', '#ff9a8a', '#bff8ff', '#ffffff'),
      },
      floats,
    ),
    { quality: 0.14 },
  ),
  one(
    'asura-warrior',
    601149,
    0.98,
    dress(['hero', 'hair', 'weapon', 'wear'], { ...armour, TIER: 2, STYLE: 1, WEAR: 11, WEAPON: 1, GAZE: 1 }),
    upright({
      ...dressed('#d8583c', '#2c2038', '#8a3a2c', '#ffd75a', '#f0b840', '#5a2c8a', '#2a1a28', '#ffe85a'),
      ...haired('#f0e0d0', '#ffffff', '#f0b840', '#5a2c8a', '#ffe04a'),
      ...worn('#d8583c', '#f0b840', '#ffe04a', '#c8d4e0'),
      ...held(weapon.sabre),
    }),
    { quality: 0.14 },
  ),
  one(
    'heaven-demon-servant',
    601150,
    0.92,
    dress(['hero', 'hair', 'winged'], { JOB: 3, SEX: 1, STYLE: 1, GAZE: 1, SPAN: '.86', REACH: '.92' }),
    acting(
      {
        ...dressed('#c8b4e0', '#3a2468', '#e8dcff', '#d8a840', '#e8c060', '#c22c8a', '#1c1030', '#ff5ad0'),
        ...haired('#efe8ff', '#ffffff', '#e8c060', '#c22c8a', '#ff5ad0'),
        ...named('winged', paints({ Near: '#d8c8f0', Mid: '#2c1448', Tip: '#5a2a8c', Edge: '#ff5ad0' })),
      },
      floats,
    ),
    { quality: 0.12 },
  ),
  one('star-golem', 601151, 1.08, golem(4), upright(rock('#3a3f78', '#7c5ad8', '#6fe0ff', '#fff0a0'))),
  one(
    'dragon-soul',
    601152,
    1,
    spirit(2),
    acting(ether('#2c2a5c', '#4a3aa8', '#5ff0e0', '#d8d4e8', '#ff5a4a'), floats),
  ),
]
