// Upright monsters of the hunting grounds beyond the first ten levels: soldiers, robbers, ghosts, golems.
// Columns of `monster`: name, model id, size compared to a player, shader, moves.
import { bodyColors, demonColors, golemColors, hairColors } from './bosses'
import { armedWith, model, upright } from './creatures'
import { acting, flat, floats, hops, rooted, shoots, strolls } from './gaits'
import {
  FIEND,
  type FigureLook,
  GOLEM,
  HAIR,
  HELD,
  MONSTER_HEAD,
  mageMan,
  mageWoman,
  plainMan,
  plainWoman,
  SPIRIT,
  taoistMan,
  WORN,
  warriorMan,
} from './kinds'
import * as colors from './palettes'
import { PLAYER_HEIGHT, type Recipe } from './recipe'
import { named, type Part, shader, together } from './studio/Studio'

const { paints, weapon } = colors

// ---- figures that are combined from several parts
/** The shader of a figure from these parts. */
export const figureShader = (parts: readonly Part[], look: FigureLook) =>
  shader(['shapes', 'skeleton', ...together(parts), 'solid'], { TIER: 1, ...look })
/** The colours of the part "wear": cloth, its ornaments, shining parts, iron. */
export const costumeColors = (Felt: string, Trimming: string, Glint: string, Steel = '#8a94a8') =>
  paints({ Felt, Trimming, Glint, Steel })

/** The colours of a weapon: blade, its edge, metal, grip, gem, tassel. */
export const weaponColors = (
  ...[Blade = '', Edge = '', Metal = '', Wrap = '', Gem = '', Tassel = '']: string[]
) => armedWith(paints({ Blade, Edge, Metal, Wrap, Gem, Tassel }))

// ---- the jailers of hell, who have the same uniform and different heads
/** The shader of a jailer by its head (`FIEND`) and its weapon (`HELD`). */
const jailer = (kind: number, held: number) =>
  figureShader(['hero', 'weapon', 'fiend'], {
    ...warriorMan,
    KIND: kind,
    ...MONSTER_HEAD,
    WEAPON: held,
    BULK: '.024',
  })
const jailerColors = (hide: string, pale: string, mane: string, rein: string) => ({
  ...demonColors(hide, pale, mane, '#ffd23a', rein, '#f2e3c0'),
  ...bodyColors(hide, '#1f2a4c', '#3f4a6c', '#d8dce8', '#c2a04a', '#e8e4d8', '#181c2c', '#5fffc0'),
  ...weaponColors('#b0bac8', '#ffffff', '#c2a04a', '#4a2c24', '#5fffc0', '#e8e4d8'),
})

// ---- golems and spirits
/** The shader of a monster whose whole body is in one file of glsl/. */
const body = (file: string, defines = {}) => shader(['shapes', 'skeleton', file, 'solid'], defines)
const golem = (kind: number) => body('golem', { KIND: kind })

const spirit = (kind: number) => body('spirit', { KIND: kind })
/** The colours of a spirit: body, its darker part, shine, hair or ornaments, eyes. */
const spiritColors = (...[Veil = '', Depth = '', Shine = '', Tress = '', EyeLight = '']: string[]) =>
  paints({ Veil, Depth, Shine, Tress, EyeLight })

/**
 * The recipe of a monster; `halo` is how far its light reaches, in pixels. `quality` is lower for figures with many
 * details, so that their files are hardly larger than the others.
 */
const monster = (
  name: string,
  id: number,
  size: number,
  source: string,
  moves: Recipe['moves'],
  { halo = 0, quality = 0.2 } = {},
): Recipe => {
  const drawn = model(name, id, size, Math.round(PLAYER_HEIGHT * size), source, moves)
  return { ...drawn, canvas: { ...drawn.canvas, halo }, quality }
}

export const folk: Recipe[] = [
  monster(
    'biting-flower',
    601115,
    1,
    body('flower'),
    acting(
      paints({ Petal: '#e0408c', Heart: '#8a1440', Stem: '#4a8a3a', Leaf: '#3fa04a', EyeLight: '#ffe84a' }),
      rooted,
    ),
  ),
  monster(
    'black-robber',
    601112,
    0.95,
    figureShader(['hero', 'weapon', 'wear'], { ...plainMan, WEAR: WORN.mask, WEAPON: HELD.sabre }),
    upright({
      ...bodyColors('#e8b890', '#2c2a38', '#5a5668', '#8a1c24', '#b8a078', '#b8202c', '#1c1a24', '#e0a030'),
      ...costumeColors('#262430', '#c22430', '#ffffff'),
      ...armedWith(weapon.sabre),
    }),
  ),
  monster(
    'stone-golem',
    601111,
    1.1,
    golem(GOLEM.stone),
    upright(golemColors('#8c93a0', '#6f9a58', '#5ff0ff', '#8ffaff')),
  ),
  monster(
    'clay-soldier',
    601117,
    1.05,
    figureShader(['hero', 'weapon', 'wear'], {
      ...warriorMan,
      WEAR: WORN.clayKnot,
      WEAPON: HELD.halberd,
      GAZE: 1,
      BULK: '.010',
    }),
    upright(
      {
        ...bodyColors('#b99272', '#8f6a50', '#a58064', '#cfae8a', '#c99a5a', '#7c4434', '#6e5242', '#5ff0c8'),
        ...costumeColors('#7d5f4c', '#b5462f', '#5ff0c8'),
        ...weaponColors('#4f8a74', '#9fe0c0', '#d8a050', '#6a3f28', '#5ff0c8', '#a33a24'),
      },
      { aside: true },
    ),
  ),
  monster(
    'hopping-corpse',
    601118,
    1,
    figureShader(['hero', 'wear'], { ...mageMan, WEAR: WORN.charmedHat, GAZE: 1 }),
    acting(
      {
        ...bodyColors('#9fc4a0', '#27406a', '#c8b070', '#14203c', '#d8a840', '#7c1c28', '#14141c', '#ff3a2a'),
        ...costumeColors('#1c1c28', '#b8202c', '#ffd24a'),
      },
      hops,
    ),
  ),
  monster(
    'ghost',
    601108,
    1.05,
    spirit(SPIRIT.ghost),
    acting(spiritColors('#f4f8ff', '#a8c0ec', '#7fe6ff', '#2a2c48', '#ff4a5a'), floats),
  ),
  monster(
    'desert-robber',
    601121,
    1,
    figureShader(['hero', 'weapon', 'wear'], { ...plainMan, WEAR: WORN.turban, WEAPON: HELD.sabre }),
    upright({
      ...bodyColors('#c98a5a', '#e8d8b0', '#b8402c', '#2f7a7c', '#e0a840', '#b8402c', '#6a4428', '#3a2414'),
      ...costumeColors('#f2e6c8', '#c2482c', '#3fd0c0'),
      ...armedWith(weapon.sabre),
    }),
  ),
  monster(
    'wind-spirit',
    601124,
    0.95,
    spirit(SPIRIT.whirlwind),
    acting(spiritColors('#dcecf2', '#4f86aa', '#ffffff', '#b8935a', '#3ff0ff'), floats),
  ),
  monster(
    'sea-demon',
    601126,
    1,
    figureShader(['hero', 'weapon', 'fiend', 'wear'], {
      ...warriorMan,
      KIND: FIEND.imp,
      ...MONSTER_HEAD,
      WEAR: WORN.fins,
      WEAPON: HELD.trident,
      BULK: '.018',
    }),
    upright(
      {
        ...demonColors('#2f8fa8', '#c0f0e0', '#0c2438', '#ffe04a', '#e8502c', '#f2e3c0'),
        ...bodyColors('#2f8fa8', '#1c4a6a', '#e8804a', '#ffd98a', '#f0b84a', '#d8402c', '#1f5a6c', '#5ff0c8'),
        ...costumeColors('#f0582c', '#ffb84a', '#5ff0c8'),
        ...weaponColors('#c8d8e0', '#ffffff', '#f0b84a', '#2c4a5a', '#5ff0c8', '#e8402c'),
      },
      { aside: true },
    ),
    { quality: 0.14 },
  ),
  monster(
    'lava-golem',
    601129,
    1.1,
    golem(GOLEM.lava),
    upright(golemColors('#4a3a40', '#2c2028', '#ff5a1a', '#ffe27a')),
  ),
  monster(
    'rebel-spearman',
    601131,
    1,
    figureShader(['hero', 'weapon', 'wear'], { ...warriorMan, WEAR: WORN.helmet, WEAPON: HELD.spear }),
    upright(
      {
        ...bodyColors('#e8b890', '#8a1c24', '#5a6070', '#c8a860', '#a8b0bc', '#c22430', '#2c2430', '#4a2a20'),
        ...costumeColors('#d8262c', '#d8b050', '#ffb03c', '#78828f'),
        ...armedWith(weapon.spear),
      },
      { aside: true },
    ),
  ),
  monster(
    'rebel-crossbowman',
    601132,
    1,
    figureShader(['hero', 'hair', 'weapon'], {
      ...plainMan,
      STYLE: HAIR.topknotWithHat,
      WEAPON: HELD.crossbow,
    }),
    acting(
      {
        ...bodyColors('#e8b890', '#4a6a4c', '#c8b890', '#a3302c', '#c8a860', '#a3302c', '#4a3428', '#3a2a1c'),
        ...hairColors('#2a2024', '#6a5a5c', '#c8a860', '#a3302c', '#a3302c'),
        ...weaponColors('#c8d0dc', '#ffffff', '#d89a3c', '#7a4a2c', '#ff8a3c', '#f2ead0'),
      },
      shoots,
    ),
  ),
  monster(
    'heavy-guard',
    601133,
    1.08,
    figureShader(['hero', 'weapon', 'wear'], {
      ...warriorMan,
      TIER: 2,
      HEADLESS: 1,
      WEAR: WORN.hornedHelmet,
      WEAPON: HELD.axe,
      BULK: '.040',
    }),
    upright(
      {
        ...bodyColors('#3a3f50', '#2a2438', '#4a5268', '#e0b050', '#e0b050', '#a3202c', '#2a2c3a', '#ff5a2a'),
        ...costumeColors('#c22430', '#e0b050', '#ff5a2a', '#4a5268'),
        ...weaponColors('#5a6278', '#a8b0c0', '#e0b050', '#4a2c24', '#ff5a2a', '#c22430'),
      },
      { aside: true },
    ),
    { quality: 0.14 },
  ),
  monster(
    'lantern-ghost',
    601136,
    1,
    spirit(SPIRIT.lantern),
    acting(spiritColors('#e8321c', '#3a0c14', '#ffc24a', '#d81c3a', '#fff0a0'), floats),
    { halo: 5 },
  ),
  monster(
    'painted-lady',
    601134,
    0.96,
    figureShader(['hero', 'hair', 'weapon'], { ...mageWoman, STYLE: HAIR.buns, WEAPON: HELD.parasol }),
    acting(
      {
        ...bodyColors('#fff4f2', '#f6c8d4', '#fffafa', '#b02c54', '#f0cf7a', '#5cb8a8', '#7c2c48', '#ff4a7a'),
        ...hairColors('#241a30', '#8a6ab0', '#f0cf7a', '#ff8ab8', '#ff8ab8'),
        ...weaponColors('#d8304a', '#ffe8d8', '#f0cf7a', '#6a3a2c', '#ffffff', '#d8304a'),
      },
      strolls,
    ),
    { quality: 0.14 },
  ),
  monster(
    'paper-man',
    601137,
    0.9,
    spirit(SPIRIT.paper),
    flat(upright(spiritColors('#ffd95a', '#c01c18', '#ffffff', '#f08a6a', '#c01c18'))),
  ),
  monster(
    'bronze-man',
    601138,
    1.15,
    golem(GOLEM.bronze),
    upright(golemColors('#c8883c', '#f0c050', '#8a2c24', '#fff0a0')),
  ),
  monster(
    'chained-demon',
    601139,
    1.05,
    figureShader(['hero', 'weapon', 'wear'], {
      ...plainMan,
      WEAR: WORN.chains,
      WEAPON: HELD.ballAndChain,
      GAZE: 1,
      BULK: '.022',
    }),
    upright({
      ...bodyColors('#8fae8a', '#6a5a4c', '#8fae8a', '#3a3430', '#8a94a0', '#4a3a34', '#6f8c6c', '#ff4a2a'),
      ...costumeColors('#3a2438', '#a8743c', '#efe2c0', '#7c8698'),
      ...weaponColors('#98a2b4', '#ffffff', '#98a2b4', '#3c4250', '#ffffff', '#ffffff'),
    }),
  ),
  monster(
    'headless-general',
    601144,
    1.15,
    figureShader(['hero', 'weapon', 'wear'], {
      ...warriorMan,
      TIER: 2,
      HEADLESS: 1,
      WEAR: WORN.ghostFlame,
      WEAPON: HELD.sabre,
      BULK: '.022',
    }),
    upright({
      ...bodyColors('#5a6a64', '#2c4a4c', '#6a7468', '#c8a860', '#b8a060', '#7c2430', '#28302e', '#5fffc0'),
      ...costumeColors('#b8c8b4', '#b8a060', '#5fffc0', '#6a7468'),
      ...armedWith(weapon.sabre),
    }),
  ),
  monster(
    'horse-jailer',
    601146,
    1.1,
    jailer(FIEND.horse, HELD.halberd),
    upright(jailerColors('#b8b0b4', '#e0c8bc', '#1c1824', '#c2a04a'), { aside: true }),
  ),
  monster(
    'ox-jailer',
    601147,
    1.08,
    jailer(FIEND.ox, HELD.trident),
    upright(jailerColors('#6a4438', '#c89a84', '#1c1418', '#c2a04a'), { aside: true }),
  ),
  monster(
    'mermaid',
    601148,
    0.96,
    figureShader(['hero', 'hair', 'weapon', 'wear'], {
      ...plainWoman,
      STYLE: HAIR.buns,
      WEAR: WORN.fishTail,
      WEAPON: HELD.staff,
      LEGLESS: 1,
    }),
    acting(
      {
        ...bodyColors('#d8f0f0', '#3fb8c8', '#d8f0f0', '#f0cf7a', '#f0cf7a', '#f0cf7a', '#1f6a8c', '#1f9cc0'),
        ...hairColors('#2a6ad0', '#8fe0ff', '#f0cf7a', '#7fe6ff', '#ffb0c8'),
        ...costumeColors('#1f9cb0', '#ff9a8a', '#f0cf7a'),
        ...weaponColors('#ffffff', '#ffffff', '#f0cf7a', '#ff9a8a', '#bff8ff', '#ffffff'),
      },
      floats,
    ),
    { quality: 0.14 },
  ),
  monster(
    'asura-warrior',
    601149,
    0.98,
    figureShader(['hero', 'hair', 'weapon', 'wear'], {
      ...warriorMan,
      TIER: 2,
      STYLE: HAIR.topknot,
      WEAR: WORN.moreArms,
      WEAPON: HELD.sabre,
      GAZE: 1,
    }),
    upright({
      ...bodyColors('#d8583c', '#2c2038', '#8a3a2c', '#ffd75a', '#f0b840', '#5a2c8a', '#2a1a28', '#ffe85a'),
      ...hairColors('#f0e0d0', '#ffffff', '#f0b840', '#5a2c8a', '#ffe04a'),
      ...costumeColors('#d8583c', '#f0b840', '#ffe04a', '#c8d4e0'),
      ...armedWith(weapon.sabre),
    }),
    { quality: 0.14 },
  ),
  monster(
    'heaven-demon-servant',
    601150,
    0.92,
    figureShader(['hero', 'hair', 'winged'], {
      ...taoistMan,
      STYLE: HAIR.topknot,
      GAZE: 1,
      SPAN: '.86',
      REACH: '.92',
    }),
    acting(
      {
        ...bodyColors('#c8b4e0', '#3a2468', '#e8dcff', '#d8a840', '#e8c060', '#c22c8a', '#1c1030', '#ff5ad0'),
        ...hairColors('#efe8ff', '#ffffff', '#e8c060', '#c22c8a', '#ff5ad0'),
        ...named('winged', paints({ Near: '#d8c8f0', Mid: '#2c1448', Tip: '#5a2a8c', Edge: '#ff5ad0' })),
      },
      floats,
    ),
    { quality: 0.12 },
  ),
  monster(
    'star-golem',
    601151,
    1.08,
    golem(GOLEM.star),
    upright(golemColors('#3a3f78', '#7c5ad8', '#6fe0ff', '#fff0a0')),
  ),
  monster(
    'dragon-soul',
    601152,
    1,
    spirit(SPIRIT.dragon),
    acting(spiritColors('#2c2a5c', '#4a3aa8', '#5ff0e0', '#d8d4e8', '#ff5a4a'), floats),
  ),
]
