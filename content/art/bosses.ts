// The bosses of the first levels, and helpers for the figures of all bosses.
// Columns of `boss`: name, model id, size compared to a player, height in pixels, shader, moves.
import { animal, armedWith, beast, fiend, model, upright, walker } from './creatures'
import {
  armour,
  BEAST,
  type Dress,
  FIEND,
  type FigureLook,
  GOLEM,
  HAIR,
  HELD,
  habit,
  lady,
  MONSTER_HEAD,
  robe,
  TAIL,
  WALKER,
} from './kinds'
import * as colors from './palettes'
import { PLAYER_HEIGHT, type Recipe } from './recipe'
import type { Uniforms } from './studio/easel'
import { named, shader, together } from './studio/Studio'

const { paints } = colors

/** The colours of an animal: hide, belly, darkest parts, eyes, markings. */
export const animalColors = (Hide: string, Pale: string, Dark: string, EyeLight: string, Mark: string) =>
  paints({ Hide, Pale, Dark, EyeLight, Mark })
/** The colours of a golem: rock, moss or crust, cracks, eyes. */
export const golemColors = (Rock: string, Crust: string, Seam: string, EyeLight: string) =>
  paints({ Rock, Crust, Seam, EyeLight })
/** The colours of an upright monster: hide, belly or bone, darkest parts, eyes, cloth, horn, leaves. */
export const demonColors = (
  ...[Hide = '', Pale = '', Dark = '', EyeLight = '', Rag = '', Horn = '', Leaf = '#6fa03c']: string[]
) => paints({ Hide, Pale, Dark, EyeLight, Rag, Horn, Leaf })
/** The colours of a dressed body: skin, cloth, under cloth, borders, metal, sash, boots, gem and eyes. */
export const bodyColors = (
  ...[Skin = '', Cloth = '', Inner = '', Trim = '', Metal = '', Sash = '', Boots = '', Gem = '']: string[]
) => named('hero', paints({ Skin, Brow: '#1c1420', Cloth, Inner, Trim, Metal, Sash, Boots, Gem, Iris: Gem }))

// ---- a monster's head on a body in armour or robes ----

/** The shader of a dressed monster by its head (`FIEND`), its weapon (`HELD`), its dress and other details. */
const monstrous = (kind: number, held: number, dress: Dress, look: Partial<FigureLook> = {}) =>
  shader(['shapes', 'skeleton', ...together(['hero', 'weapon', 'fiend']), 'solid'], {
    KIND: kind,
    WEAPON: held,
    ...dress,
    ...MONSTER_HEAD,
    BULK: '.024',
    ...look,
  })

// ---- very large people ----

/** The shader of a person with hair and a weapon (`HELD`). */
const lordly = (held: number, dress: Dress, look: Partial<FigureLook> = {}) =>
  shader(['shapes', 'skeleton', ...together(['hero', 'hair', 'weapon']), 'solid'], {
    WEAPON: held,
    ...dress,
    // men are a little broader than players, women aren't
    BULK: dress.SEX ? '.014' : '0.',
    ...look,
  })
/** The colours of hair: hair, its shine, and the metal, ribbon and gem in it. */
export const hairColors = (Hair: string, Shine: string, Metal: string, Sash: string, Gem: string) =>
  named('hair', paints({ Hair, Shine, Metal, Sash, Gem }))

const { weapon } = colors
/** The recipe of a boss. */
const boss = (
  name: string,
  id: number,
  size: number,
  height: number,
  source: string,
  moves: Recipe['moves'],
) => ({ ...model(name, id, size, height, source, moves), quality: 0.6 })
/** How much larger than a player the bosses with the proportions of people are. */
const TALL = 1.75
/** A boss with the proportions of people. */
const tall = (name: string, id: number, source: string, look: Uniforms) =>
  boss(name, id, TALL, Math.round(TALL * PLAYER_HEIGHT), source, upright(look))

/** The colours of the mother of vines. */
const vines = demonColors('#5a4a3a', '#d8c08a', '#1c1a10', '#ff5ad0', '#ff6ab8', '#5a4a3a', '#2f8a4a')

/** The colours of the king of thieves and his thief. */
const gold = demonColors('#e8b02a', '#fff0a8', '#4a2c08', '#ff3a2a', '#a3202c', '#fff4d0')

export const bosses: Recipe[] = [
  // no boss himself, but as golden as his king
  model(
    'golden-thief',
    601128,
    0.9,
    95,
    fiend(FIEND.imp, HELD.club),
    upright({ ...gold, ...armedWith(weapon.club) }),
  ),
  tall('king-of-thieves', 602123, monstrous(FIEND.imp, HELD.axe, robe), {
    ...gold,
    ...armedWith(weapon.axe),
    ...bodyColors('#e8b02a', '#7c1620', '#fff0b0', '#ffd75a', '#ffd75a', '#2a1c24', '#3a1418', '#ff4a2a'),
  }),
  boss(
    'wolf-king',
    602102,
    1.75,
    128,
    beast(BEAST.wolf),
    animal(animalColors('#e8ecf4', '#ffffff', '#2a2030', '#ff4a3a', '#b8434a')),
  ),
  tall('bear-king', 602103, monstrous(FIEND.ox, HELD.hammer, armour, { BEAR: 1, BULK: '.045' }), {
    ...demonColors('#3a2c2a', '#a8805c', '#1a1214', '#ffd23a', '#c9302c', '#f2e3c0'),
    ...armedWith(weapon.hammer),
    ...bodyColors('#3a2c2a', '#4a3a34', '#7a5a3a', '#caa45a', '#d8a84a', '#8a2c24', '#241c1c', '#ffb03c'),
  }),
  boss(
    'fox-queen',
    602104,
    1.75,
    165,
    beast(BEAST.fox, { TAILS: 9 }),
    animal(animalColors('#f6d8ff', '#ffffff', '#5a2470', '#ff5ad0', '#c23ae0')),
  ),
  tall('dead-emperor', 602105, monstrous(FIEND.bones, HELD.sword, robe), {
    ...demonColors('#e8dfc8', '#efe7d2', '#241a2c', '#5ff0ff', '#f4bf4f', '#e8b83c'),
    ...armedWith(weapon.jade),
    ...bodyColors('#d8cdb2', '#c8901c', '#5c1a24', '#fff0b0', '#ffd75a', '#a3202c', '#2a1a20', '#5ff0ff'),
  }),
  boss(
    'scorpion-queen',
    602106,
    1.7,
    160,
    beast(BEAST.spider, { STING: 1 }),
    animal(animalColors('#c8862c', '#e8b85a', '#4a2414', '#ff3a2a', '#e0342c'), 'crawls'),
  ),
  boss(
    'frost-giant',
    602107,
    1.6,
    200,
    shader(['shapes', 'skeleton', 'golem', 'solid'], { KIND: GOLEM.titan }),
    upright(golemColors('#6aa0d8', '#f4fcff', '#8af0ff', '#ffffff')),
  ),
  boss(
    'sea-serpent',
    602108,
    1.5,
    184,
    beast(BEAST.serpent),
    animal(animalColors('#1f6a9c', '#bfeaf4', '#0c2440', '#ffe04a', '#3fd8d0')),
  ),
  tall('flame-lord', 602109, monstrous(FIEND.imp, HELD.flamingSword, armour), {
    ...demonColors('#d83a1c', '#ffb06a', '#2a0c10', '#ffe04a', '#ff7a2a', '#2c1c24'),
    ...armedWith(weapon.fire),
    ...bodyColors('#d83a1c', '#3a1418', '#7c1620', '#ff9a3c', '#ffb03c', '#ff5a14', '#1c1014', '#ffd24a'),
  }),
  tall('iron-face', 602110, lordly(HELD.spear, armour, { STYLE: HAIR.topknot }), {
    ...bodyColors('#8a97a8', '#2c3648', '#5a6474', '#c8d4e4', '#b8c4d4', '#7c2030', '#1c222c', '#ff4a3a'),
    ...hairColors('#14161c', '#4a5468', '#c8d4e4', '#7c2030', '#ff4a3a'),
    ...armedWith(weapon.spear),
  }),
  tall('painted-skin', 602111, lordly(HELD.staff, lady), {
    ...bodyColors('#fff4f0', '#c2185a', '#fff1fb', '#3a0c28', '#ffd77e', '#1c1420', '#3a0c28', '#ff3a6a'),
    ...hairColors('#1a1018', '#8a3a5c', '#ffd77e', '#c2185a', '#ff3a6a'),
    ...armedWith(weapon.staff),
  }),
  boss(
    'three-headed-snake',
    602112,
    1.5,
    184,
    beast(BEAST.serpent, { HEADS: 3 }),
    animal(animalColors('#3f7a2c', '#e0d86a', '#14240c', '#ff4a2a', '#b8262c')),
  ),
  boss(
    'mother-of-vines',
    602113,
    1.55,
    206,
    shader(['shapes', 'skeleton', 'fiend', 'solid'], { KIND: FIEND.tree }),
    upright(vines),
  ),
  boss(
    'ice-phoenix',
    602114,
    1.5,
    168,
    beast(BEAST.bird, { FROST: 1, TRAIN: TAIL.fire }),
    animal(animalColors('#2a6ac8', '#f2fbff', '#12306c', '#ffffff', '#7ae4ff'), 'flies'),
  ),
  tall('lord-of-ghosts', 602115, monstrous(FIEND.bones, HELD.cane, habit), {
    ...demonColors('#c8d8c8', '#d4e4d0', '#101c1c', '#7cff8a', '#5a2c8a', '#3a2c5c'),
    ...armedWith(weapon.cane),
    ...bodyColors('#a8bca8', '#2c1c48', '#1c3a34', '#7cff8a', '#8f7ad8', '#5a2c8a', '#140c20', '#7cff8a'),
  }),
  tall('sand-demon', 602116, monstrous(FIEND.imp, HELD.axe, robe), {
    ...demonColors('#d8a85a', '#ffe8b0', '#3a2410', '#5ff0ff', '#2f8a9c', '#7a4a24'),
    ...armedWith(weapon.axe),
    ...bodyColors('#d8a85a', '#2f6a7c', '#f2dca0', '#ffe07a', '#ffcb52', '#c9802c', '#4a3018', '#5ff0ff'),
  }),
  tall(
    'judge-of-hell',
    602117,
    lordly(HELD.brush, habit, { STYLE: HAIR.topknotWithHat, JUDGE: 1, BEARD: '.22' }),
    {
      ...bodyColors('#c85a44', '#a3141f', '#1c1c24', '#ffcb52', '#f4bf4f', '#1c1c24', '#14141c', '#ffd24a'),
      ...hairColors('#14101a', '#5a3a3a', '#f4bf4f', '#a3202c', '#ffd24a'),
      ...armedWith(weapon.brush),
    },
  ),
  boss(
    'dragon-king',
    602118,
    1.55,
    200,
    beast(BEAST.serpent, { HORNS: 1 }),
    animal(animalColors('#1f8a7c', '#ffe9a0', '#0c3438', '#ffe04a', '#ffb03c')),
  ),
  tall('asura', 602119, lordly(HELD.flamingSword, armour, { STYLE: HAIR.topknot }), {
    ...bodyColors('#c8443a', '#e8d8b0', '#8a1c24', '#ffffff', '#ffd75a', '#ff3a2a', '#3a1418', '#ffe04a'),
    ...hairColors('#e8402a', '#ffb04a', '#ffd75a', '#8a1c24', '#ffe04a'),
    ...armedWith(weapon.fire),
  }),
  tall('heaven-demon', 602120, monstrous(FIEND.ox, HELD.flamingSword, robe), {
    ...demonColors('#4a2c78', '#a88ad8', '#140c28', '#ff5ad0', '#ff5ad0', '#e8d8ff'),
    ...armedWith(weapon.fire),
    ...bodyColors('#4a2c78', '#f2ecff', '#6a2fb0', '#2b1250', '#d8c8ff', '#ff5ad0', '#2b1250', '#ff9df0'),
  }),
  boss(
    'bone-dragon',
    602121,
    1.55,
    200,
    beast(BEAST.serpent, { HORNS: 1 }),
    animal(animalColors('#d8d0bc', '#f4eedc', '#1c1624', '#ff3a2a', '#5a4a6c')),
  ),
  boss(
    'ancient-turtle',
    602122,
    2.5,
    170,
    beast(BEAST.turtle),
    animal(animalColors('#24305c', '#8a9cc8', '#0c1024', '#5ff0ff', '#7cf0ff')),
  ),
  // 年兽, the monster of the New Year
  boss(
    'beast-of-the-year',
    602124,
    1.8,
    157,
    walker(WALKER.lion),
    animal(animalColors('#b3241a', '#ffe6a8', '#4a0f0c', '#ffe04a', '#f2a92c')),
  ),
]
