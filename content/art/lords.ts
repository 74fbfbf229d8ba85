// The bosses of high levels with figures of their own: oxen, foxes, dragons, emperors and others.
// Columns of `lord`: name, model id, size compared to a player, shader, moves.
import { ActionType } from '../../src/world/figures/CritterConst'
import { animalColors, bodyColors, demonColors, golemColors, hairColors } from './bosses'
import { animal, armedWith, beast, model, upright } from './creatures'
import { costumeColors, figureShader, weaponColors } from './folk'
import { acting, floats, strolls } from './gaits'
import {
  armour,
  BEAST,
  DISC,
  FIEND,
  type FigureLook,
  GOLEM,
  HAIR,
  HELD,
  habit,
  lady,
  MONSTER_HEAD,
  plainMan,
  robe,
  TAIL,
  taoistWoman,
  WINGS,
  WORN,
  warriorMan,
} from './kinds'
import * as colors from './palettes'
import { FRONT, type Move, PLAYER_HEIGHT, type Recipe } from './recipe'
import { named } from './studio/Studio'

const { paints, weapon } = colors

/** The colours of the part "regalia": cloth or fur, metal, shining parts, dark parts. */
export const regaliaColors = (Silk: string, Gilt: string, Aura: string, Shade: string) =>
  paints({ Silk, Gilt, Aura, Shade })
/** The colours of wings: root, middle, tip, ornaments. */
export const plumeColors = (Near: string, Mid: string, Tip: string, Edge: string) =>
  named('plumed', paints({ Near, Mid, Tip, Edge }))

/** Whether a move returns through the same poses, as breathing does. */
const isBreathing = ({ at }: Move): boolean =>
  JSON.stringify(at(0.25, FRONT)) === JSON.stringify(at(0.75, FRONT))

/**
 * The same moves with fewer pictures, to keep the files small: three for breathing, and only two directions of falling.
 */
const withFewerPictures = (moves: Recipe['moves']): Recipe['moves'] =>
  Object.fromEntries(
    Object.entries(moves).map(([action, move]) => {
      const isStanding = [ActionType.Stand, ActionType.DAIJI].includes(Number(action))
      const isCalm = isStanding && isBreathing(move)
      const at: Move['at'] = (t, dir) => {
        // after the first frame, a boss falls to one of two directions, whichever is closer
        if (Number(action) === ActionType.DIE && t > 0)
          return { ...move.at(t, dir), uDir: dir < 2 ? 1.2 : 2.6 }
        // equal pictures are drawn only once, so the times of a breath are rounded to quarters
        return move.at(isCalm ? Math.round(t * 4) / 4 : t, dir)
      }
      return [action, { ...move, at }]
    }),
  )

/** The recipe of a boss. */
export const lord = (
  name: string,
  id: number,
  size: number,
  source: string,
  moves: Recipe['moves'],
): Recipe => ({
  ...model(name, id, size, Math.round(size * PLAYER_HEIGHT), source, withFewerPictures(moves)),
  quality: 0.5,
})

/**
 * The same boss with at most six frames for each move, and with smaller files. This saves space in families of a dozen
 * bosses. Single bosses may use it, but don't need it.
 */
export const withSmallFiles = (recipe: Recipe): Recipe => ({
  ...recipe,
  quality: 0.35,
  moves: Object.fromEntries(
    Object.entries(recipe.moves).map(([action, move]) => [
      action,
      { ...move, frames: Math.min(move.frames, 6) },
    ]),
  ),
})

/** The usual size of the bosses of high levels, compared to a player. */
export const SIZE = 1.3

// ---- the shaders of bosses with human bodies ----

/** The shader of a human body with the head of a monster (`FIEND`). */
export const headed = (head: number, look: FigureLook) =>
  figureShader(['hero', 'weapon', 'fiend', 'regalia'], {
    KIND: head,
    ...MONSTER_HEAD,
    BULK: '.024',
    ...look,
  })
/** The shader of a boss with the body and the head of a person. */
export const person = (look: FigureLook) => figureShader(['hero', 'hair', 'weapon', 'regalia'], look)

export const lords: Recipe[] = [
  lord(
    'ghost-ox',
    602131,
    SIZE,
    headed(FIEND.ox, { ...armour, WEAPON: HELD.scythe, CAPE: 1 }),
    upright(
      {
        ...demonColors('#d4d0c4', '#efeadc', '#171a34', '#4ff4ff', '#3a4a8c', '#4a4468'),
        ...bodyColors('#8fa0b8', '#1c2444', '#2c3660', '#5fe8ff', '#8fa8d8', '#283a7c', '#10142a', '#5ff0ff'),
        ...weaponColors('#5a6c94', '#c8f4ff', '#8fa8d8', '#1c2038', '#5ff0ff', '#4ff4ff'),
        ...regaliaColors('#1f2a5c', '#4fd8ea', '#5ff0ff', '#141a34'),
      },
      { aside: true },
    ),
  ),
  lord(
    'ox-of-riches',
    602132,
    SIZE,
    headed(FIEND.ox, { ...robe, WEAPON: HELD.goldenMallet, RICHES: 1, FORTUNE: 1, BULK: '.040' }),
    upright(
      {
        ...demonColors('#f4e4d0', '#ffc8b0', '#8a4a2c', '#3a1c14', '#ffcf3a', '#ffd75a'),
        ...bodyColors('#f4e4d0', '#d0202c', '#fff0b0', '#ffcf3a', '#ffd75a', '#1f8a5c', '#4a1418', '#3fe08a'),
        ...weaponColors('#ffd24a', '#fff4b0', '#ffc52e', '#8a2418', '#ff4a3a', '#d0202c'),
        ...regaliaColors('#c81824', '#ffcf3a', '#ff4a3a', '#7a4424'),
      },
      { aside: true },
    ),
  ),
  lord(
    'ruby-ox',
    602133,
    SIZE,
    headed(FIEND.ox, { ...armour, WEAPON: HELD.hammer, SHARDS: 1, BULK: '.045' }),
    upright({
      ...demonColors('#5a1c28', '#c8707c', '#240a12', '#ffd0d0', '#ff5a6a', '#ff3a50'),
      ...bodyColors('#5a1c28', '#2c1018', '#4a2430', '#ff8a8a', '#d8a860', '#7c1428', '#1c0a10', '#ff3a50'),
      ...weaponColors('#ff5a70', '#ffd8d8', '#d8a860', '#3a1018', '#ff3a50', '#ff5a6a'),
      ...regaliaColors('#a01830', '#d8a860', '#ff3048', '#4a0814'),
    }),
  ),
  lord(
    'wolf-of-riches',
    602134,
    SIZE,
    headed(FIEND.wolf, { ...habit, WEAPON: HELD.sabre, RICHES: 1 }),
    upright({
      ...demonColors('#8a94a8', '#eef2f8', '#3a4258', '#ffd23a', '#ffcf3a', '#fff4e0'),
      ...bodyColors('#8a94a8', '#5a2a8c', '#ffe9a8', '#ffcf3a', '#ffd75a', '#c8202c', '#2a1844', '#3fe0b0'),
      ...weaponColors('#ffcf3a', '#fff8d0', '#ffd75a', '#5a1c24', '#3fe0b0', '#c8202c'),
      ...regaliaColors('#5a2a8c', '#ffcf3a', '#3fe0b0', '#6a4028'),
    }),
  ),
  lord(
    'black-jade-bear',
    602136,
    SIZE,
    headed(FIEND.ox, { ...armour, BEAR: 1, WEAPON: HELD.club, SHARDS: 1, BULK: '.058' }),
    upright({
      ...demonColors('#262a38', '#7c86a0', '#10121c', '#7cff9a', '#2f8a5c', '#f2e3c0'),
      ...bodyColors('#262a38', '#1c2c2c', '#2f4440', '#8fe0b0', '#a8b8a8', '#1f5a44', '#10161a', '#5fffa0'),
      ...weaponColors('#3a4a48', '#8fe0b0', '#5fc890', '#1c2a28', '#5fffa0', '#2f8a5c'),
      ...regaliaColors('#1c3a30', '#8fe0b0', '#3fc888', '#0c1816'),
    }),
  ),
  lord(
    'jade-fox',
    602137,
    SIZE,
    person({ ...lady, WEAPON: HELD.staff, EARS: 1, TAILS: 5, SHARDS: 1 }),
    upright({
      ...bodyColors('#fff4ee', '#1f9c84', '#f0fff4', '#0c5a4c', '#ffe08a', '#7ce0b8', '#0c4a40', '#3fe0a8'),
      ...hairColors('#e8fff4', '#ffffff', '#ffe08a', '#1f9c84', '#3fe0a8'),
      ...weaponColors('#ffffff', '#ffffff', '#ffe08a', '#1f6a5c', '#3fe0a8', '#7ce0b8'),
      ...regaliaColors('#e8fff4', '#ffe08a', '#3fd8a0', '#0c5a4c'),
    }),
  ),
  lord(
    'fox-under-the-moon',
    602138,
    SIZE,
    person({ ...lady, WEAPON: HELD.parasol, EARS: 1, TAILS: 3, MOON: DISC.moon }),
    acting(
      {
        ...bodyColors('#fff6f4', '#3a3f8c', '#eef0ff', '#b8c8ff', '#e8ecff', '#8a6ad0', '#1c2050', '#7c9cff'),
        ...hairColors('#f4f4ff', '#ffffff', '#e8ecff', '#6a5ad0', '#8fb0ff'),
        ...weaponColors('#4a4aa8', '#e8ecff', '#e8ecff', '#3a3468', '#ffffff', '#8a6ad0'),
        ...regaliaColors('#f0f0ff', '#c8d4ff', '#fff2b8', '#3a3f8c'),
      },
      strolls,
    ),
  ),
  lord(
    'fox-with-a-lantern',
    602139,
    SIZE,
    person({ ...habit, STYLE: HAIR.topknot, WEAPON: HELD.lantern, EARS: 1, TAILS: 5 }),
    upright(
      {
        ...bodyColors('#ffe4cc', '#e0302c', '#fff4d0', '#ffc83a', '#ffd75a', '#ffc83a', '#7c1c20', '#c8642a'),
        ...hairColors('#f08a3a', '#ffd0a0', '#ffd75a', '#e0302c', '#ffe08a'),
        ...weaponColors('#ffffff', '#ffffff', '#ffcf3a', '#8a3a20', '#ff4a2a', '#ffc83a'),
        ...regaliaColors('#f08a3a', '#ffd75a', '#fff4e4', '#8a3a20'),
      },
      { aside: true },
    ),
  ),
  lord(
    'emperor-of-jade',
    602140,
    SIZE,
    person({ ...robe, STYLE: HAIR.topknot, BEARD: '.16', GAZE: 1, WEAPON: HELD.sword, BOARD: 1, SHARDS: 1 }),
    upright({
      ...bodyColors('#e8f4ea', '#f4fbf0', '#b8e0c8', '#7cc8a0', '#cfe8d4', '#8fd8b0', '#a8c8b4', '#3fe08a'),
      ...hairColors('#d8ece0', '#ffffff', '#cfe8d4', '#7cc8a0', '#3fe08a'),
      ...armedWith(weapon.jade),
      ...regaliaColors('#f4fbf0', '#ffe08a', '#8ff0c0', '#2f7c60'),
    }),
  ),
  lord(
    'amethyst-scorpion',
    602141,
    SIZE,
    person({ ...lady, STYLE: HAIR.bunsWithHat, HATLESS: 1, WEAPON: HELD.trident, STING: 1, SPIKES: 1 }),
    upright(
      {
        ...bodyColors('#f4dcea', '#5a1c8c', '#e8c8ff', '#ff8af0', '#ffcf7a', '#c83ad8', '#2c0c44', '#d85aff'),
        ...hairColors('#2a1038', '#9a5ad0', '#ffcf7a', '#c83ad8', '#e08aff'),
        ...weaponColors('#d8a8ff', '#ffffff', '#ffcf7a', '#3a1450', '#d85aff', '#c83ad8'),
        ...regaliaColors('#7a2ac0', '#ffcf7a', '#e070ff', '#3a1058'),
      },
      { aside: true },
    ),
  ),
  lord(
    'scorpion-of-riches',
    602142,
    SIZE,
    person({ ...lady, STYLE: HAIR.bunsWithHat, HATLESS: 1, WEAPON: HELD.goldenMallet, STING: 1, FORTUNE: 1 }),
    upright(
      {
        ...bodyColors('#ffdcb8', '#e8a01c', '#fff4d0', '#c8202c', '#ffe07a', '#c8202c', '#7c3a14', '#d86a2a'),
        ...hairColors('#2c1814', '#9a5a3a', '#ffe07a', '#c8202c', '#ff5a3a'),
        ...weaponColors('#ffd24a', '#fff4b0', '#ffc52e', '#7c2418', '#ff4a3a', '#d0202c'),
        ...regaliaColors('#d8281c', '#ffcf3a', '#ffb01c', '#7c1810'),
      },
      { aside: true },
    ),
  ),
  lord(
    'giant-of-ice',
    602143,
    SIZE,
    figureShader(['weapon', 'golem', 'regalia'], {
      ...warriorMan,
      KIND: GOLEM.star,
      WEAPON: HELD.hammer,
      SHARDS: 1,
    }),
    upright({
      ...golemColors('#7cb4dc', '#e8faff', '#a8f0ff', '#ffffff'),
      ...weaponColors('#8fd4ff', '#ffffff', '#e8faff', '#3a6a9c', '#ffffff', '#ffffff'),
      ...regaliaColors('#bfe8ff', '#e8faff', '#6fd0ff', '#2a5a9c'),
    }),
  ),
  withSmallFiles(
    lord(
      'giant-in-frost-armour',
      602223,
      SIZE,
      figureShader(['weapon', 'golem', 'regalia'], {
        ...warriorMan,
        KIND: GOLEM.stone,
        WEAPON: HELD.axe,
        CAPE: 1,
        TUSKS: 1,
      }),
      upright({
        ...golemColors('#6c9cd0', '#f4fbff', '#c8ffff', '#ffffff'),
        ...weaponColors('#cfe8ff', '#ffffff', '#e8f4ff', '#2c3c6c', '#7fe8ff', '#5a9ce0'),
        ...regaliaColors('#2c4a9c', '#e8f4ff', '#7fdcff', '#bfe8ff'),
      }),
    ),
  ),
  withSmallFiles(
    lord(
      'puppet-of-black-ice',
      602224,
      SIZE,
      figureShader(['weapon', 'golem', 'regalia'], {
        ...warriorMan,
        KIND: GOLEM.bronze,
        WEAPON: HELD.sabre,
        BLADES: 1,
      }),
      upright({
        ...golemColors('#3a5a9c', '#d8f0ff', '#1c2c5c', '#7fffff'),
        ...weaponColors('#a8e0ff', '#ffffff', '#d8f0ff', '#1c2c5c', '#7fe8ff', '#5a9ce0'),
        ...regaliaColors('#1c2c5c', '#d8f0ff', '#8fe0ff', '#2a4a8c'),
      }),
    ),
  ),
  lord(
    'dragon-of-jade',
    602144,
    SIZE,
    headed(FIEND.dragon, { ...robe, WEAPON: HELD.trident, SHARDS: 1 }),
    upright(
      {
        ...demonColors('#2f9cb0', '#e0f8e0', '#0f4a5c', '#ffe04a', '#ffcf5a', '#ffd88a'),
        ...bodyColors('#2f9cb0', '#14607c', '#e0f4ff', '#8ff0e0', '#ffd88a', '#3fc8b0', '#0c3448', '#5ff0e0'),
        ...weaponColors('#8ff0e0', '#ffffff', '#ffd88a', '#1c4a5c', '#5ff0e0', '#ffcf5a'),
        ...regaliaColors('#14607c', '#ffd88a', '#3fe0d0', '#0c3c50'),
      },
      { aside: true },
    ),
  ),
  lord(
    'fiend-of-fallen-stars',
    602145,
    SIZE,
    headed(FIEND.imp, { ...armour, WEAPON: HELD.ballAndChain, SHARDS: 1, BULK: '.034' }),
    upright({
      ...demonColors('#2c3468', '#a8b4e8', '#10142c', '#ffd84a', '#ff7a2a', '#ff9a3c'),
      ...bodyColors('#2c3468', '#1c2044', '#4a4470', '#ff9a3c', '#d8b07a', '#ff6a1c', '#12142c', '#ffb02a'),
      ...weaponColors('#4a4668', '#ffb04a', '#d8b07a', '#2a2440', '#ff8a2a', '#ff6a1c'),
      ...regaliaColors('#2c3468', '#d8b07a', '#ff8a1c', '#3a1c3c'),
    }),
  ),
  lord(
    'king-of-the-deep-rock',
    602169,
    SIZE,
    figureShader(['weapon', 'golem', 'regalia'], {
      ...warriorMan,
      KIND: GOLEM.stone,
      WEAPON: HELD.club,
      SPIKES: 1,
      CROWNED: '.72',
      SHARDS: 1,
    }),
    upright({
      ...golemColors('#4a4468', '#3a2c5c', '#5ff0e0', '#8ffff0'),
      ...weaponColors('#4a4468', '#8ffff0', '#d8b04a', '#2a2440', '#5ff0e0', '#5a3a9c'),
      ...regaliaColors('#4a3a8c', '#e8b84a', '#9a5af0', '#2a1a54'),
    }),
  ),
  lord(
    'rebel-of-heaven',
    602170,
    SIZE,
    figureShader(['hero', 'weapon', 'wear', 'plumed', 'regalia'], {
      ...armour,
      KIND: WINGS.phoenix,
      REACH: '1.15',
      WEAR: WORN.helmet,
      WEAPON: HELD.halberd,
      GAZE: 1,
      BULK: '.024',
    }),
    upright({
      ...bodyColors('#c8b8d8', '#e8e4f4', '#4a3a7c', '#ffcf4a', '#f0c050', '#8a2cd0', '#2c1c4c', '#d86aff'),
      ...costumeColors('#8a2cd0', '#ffcf4a', '#d86aff', '#e8e4f4'),
      ...weaponColors('#d8d0f0', '#ffffff', '#ffcf4a', '#3a1c5c', '#d86aff', '#8a2cd0'),
      ...regaliaColors('#5a1c9c', '#ffcf4a', '#d86aff', '#1c1030'),
      ...plumeColors('#1c1430', '#4a1c8c', '#d04aff', '#ffd86a'),
    }),
  ),
  lord(
    'yama-of-the-sands',
    602147,
    SIZE,
    person({
      ...robe,
      STYLE: HAIR.topknot,
      BEARD: '.20',
      GAZE: 1,
      WEAPON: HELD.ballAndChain,
      BOARD: 1,
      CAPE: 1,
    }),
    upright({
      ...bodyColors('#a8643c', '#a8341c', '#f0d8a0', '#ffcf5a', '#ffcf5a', '#2a5a6c', '#3a1c1c', '#ffe04a'),
      ...hairColors('#1c1214', '#5a4038', '#ffcf5a', '#b8381c', '#ffe04a'),
      ...weaponColors('#8a7c70', '#e8dcc8', '#caa45a', '#3a3034', '#ffcf5a', '#b8381c'),
      ...regaliaColors('#c8862c', '#ffcf5a', '#ff5a2a', '#2a1a1c'),
    }),
  ),
  lord(
    'king-of-the-wreck',
    602148,
    SIZE,
    headed(FIEND.bones, { ...armour, WEAPON: HELD.anchor, HELM: 1 }),
    upright(
      {
        ...demonColors('#d4dccc', '#dfe8d8', '#14241f', '#6affc0', '#2f7c6c', '#3a5a64'),
        ...bodyColors('#b8c8b4', '#1c4a54', '#3a6a6c', '#c8a860', '#b89a50', '#7c2c2c', '#142428', '#6affc0'),
        ...weaponColors('#6a7c80', '#b8d0cc', '#b89a50', '#5a4634', '#6affc0', '#2f7c6c'),
        ...regaliaColors('#2f7c6c', '#d0a84a', '#6affc0', '#7a4c2c'),
      },
      { aside: true },
    ),
  ),
  lord(
    'rider-of-the-burning-city',
    602149,
    SIZE,
    figureShader(['hero', 'weapon', 'wear', 'regalia', 'steed'], {
      ...armour,
      HEADLESS: 1,
      LEGLESS: 1,
      WEAR: WORN.hornedHelmet,
      WEAPON: HELD.halberd,
      PENNANTS: 1,
    }),
    upright(
      {
        ...bodyColors('#3a3440', '#4a1418', '#3c3a48', '#ffb03c', '#e8a83c', '#e8401c', '#201c26', '#ff7a2a'),
        ...costumeColors('#e8401c', '#e8a83c', '#ffd04a', '#4a4656'),
        ...weaponColors('#8a94a8', '#fff0d8', '#e8a83c', '#4a1c1c', '#ff7a2a', '#e8401c'),
        ...regaliaColors('#d8301c', '#ffb83c', '#ffd04a', '#2a1418'),
        ...paints({ Coat: '#2c2430', Mane: '#ff7a1c', Bard: '#5a2028', Rein: '#e8a83c' }),
      },
      { aside: true },
    ),
  ),
  lord(
    'stone-general',
    602150,
    SIZE,
    figureShader(['hero', 'weapon', 'wear', 'regalia'], {
      ...armour,
      WEAR: WORN.helmet,
      WEAPON: HELD.axe,
      PENNANTS: 1,
      GAZE: 1,
      BULK: '.030',
    }),
    upright(
      {
        ...bodyColors('#a8a494', '#6a7268', '#8a8c80', '#c8c4ac', '#b8b49c', '#5a7a5c', '#54584e', '#6affa0'),
        ...costumeColors('#5a7a5c', '#c0bca4', '#6affa0', '#8c8e82'),
        ...weaponColors('#98988a', '#d8d8c8', '#b8b49c', '#5c5a4e', '#6affa0', '#5a7a5c'),
        ...regaliaColors('#5c8064', '#b8b49c', '#6affa0', '#54584e'),
      },
      { aside: true },
    ),
  ),
  lord(
    'king-of-the-crypt',
    602151,
    SIZE,
    headed(FIEND.bones, { ...habit, BARE: 1, WEAPON: HELD.scythe, SPIKES: 1, CAPE: 1 }),
    upright(
      {
        ...demonColors('#d8e0c8', '#e4e8d4', '#181c1c', '#8aff5a', '#3a7c3a', '#3a5a44'),
        ...bodyColors('#c8d0b8', '#28402c', '#4a6a3c', '#b8e05a', '#c8c870', '#4a2c6a', '#141c14', '#8aff5a'),
        ...weaponColors('#8a9a84', '#e8ffd0', '#c8c870', '#2c3424', '#8aff5a', '#4a2c6a'),
        ...regaliaColors('#3a2458', '#b8b860', '#8aff5a', '#1c1428'),
      },
      { aside: true },
    ),
  ),
  lord(
    'lord-of-lava',
    602152,
    SIZE,
    figureShader(['weapon', 'golem', 'regalia'], {
      ...warriorMan,
      KIND: GOLEM.lava,
      WEAPON: HELD.flamingSword,
      FIRE: 1,
    }),
    upright({
      ...golemColors('#3a2c34', '#2c2028', '#ff4a14', '#ffe88a'),
      ...armedWith(weapon.fire),
      ...regaliaColors('#ff5a1c', '#5a4048', '#ff5a14', '#2a1418'),
    }),
  ),
  lord(
    'burnt-judge',
    602153,
    SIZE,
    headed(FIEND.bones, { ...habit, BARE: 1, WEAPON: HELD.brush, FORTUNE: 1 }),
    upright(
      {
        ...demonColors('#e0c8a8', '#f0e0c4', '#2a1010', '#ff8a2a', '#a3202c', '#5a2c24'),
        ...bodyColors('#e0c8a8', '#8a1c20', '#2a2028', '#ff9a3c', '#e8a03c', '#2a1c24', '#1c1014', '#ff8a2a'),
        ...armedWith(weapon.brush),
        ...regaliaColors('#2a1c28', '#e8a03c', '#ff8a2a', '#1c1014'),
      },
      { aside: true },
    ),
  ),
  lord(
    'queen-of-ice-wings',
    602154,
    SIZE,
    figureShader(['hero', 'hair', 'weapon', 'plumed', 'regalia'], {
      ...lady,
      KIND: WINGS.phoenix,
      REACH: '1.05',
      WEAPON: HELD.staff,
      SPIKES: 1,
    }),
    acting(
      {
        ...bodyColors('#f4faff', '#5aa8e8', '#f4fdff', '#ffffff', '#cfe8ff', '#8fd8ff', '#2a5a9c', '#5fd0ff'),
        ...hairColors('#e8f4ff', '#ffffff', '#cfe8ff', '#5aa8e8', '#5fd0ff'),
        ...weaponColors('#ffffff', '#ffffff', '#cfe8ff', '#3a6aa8', '#7fe8ff', '#8fd8ff'),
        ...regaliaColors('#8fd8ff', '#cfe8ff', '#6fe0ff', '#2a5a9c'),
        ...plumeColors('#f4fdff', '#7cc8ff', '#2a6ad0', '#ffffff'),
      },
      floats,
    ),
  ),
  lord(
    'phoenix-of-riches',
    602155,
    SIZE,
    figureShader(['hero', 'hair', 'weapon', 'plumed', 'regalia'], {
      ...lady,
      KIND: WINGS.phoenix,
      REACH: '1.05',
      WEAPON: HELD.parasol,
      SPIKES: 1,
    }),
    acting(
      {
        ...bodyColors('#fff0dc', '#e02c24', '#fff4c8', '#ffcf3a', '#ffd75a', '#ffb01c', '#7c1818', '#ff8a2a'),
        ...hairColors('#3a1814', '#c8642a', '#ffd75a', '#e02c24', '#ff5a2a'),
        ...weaponColors('#e02c24', '#ffe08a', '#ffcf3a', '#7c2418', '#ff5a2a', '#ffcf3a'),
        ...regaliaColors('#e02c24', '#ffcf3a', '#ff7a2a', '#7c1818'),
        ...plumeColors('#fff0a8', '#ffb01c', '#e8301c', '#ffe07a'),
      },
      strolls,
    ),
  ),
  lord(
    'titan',
    602157,
    1.5,
    figureShader(['golem'], { ...warriorMan, KIND: GOLEM.titan }),
    upright(golemColors('#6a6470', '#5c9048', '#ffb03a', '#ffe85a')),
  ),
  lord(
    'burner-of-heaven',
    602158,
    SIZE,
    headed(FIEND.imp, { ...armour, WEAPON: HELD.flamingSword, FIRE: 1, CAPE: 1, BULK: '.034' }),
    upright({
      ...demonColors('#3a1c34', '#c86a8a', '#140810', '#ffd23a', '#ff4a1c', '#ff8a2a'),
      ...bodyColors('#3a1c34', '#7c0f1c', '#2c1424', '#ffb03c', '#ffc84a', '#ff4a1c', '#1c0c16', '#ffb02a'),
      ...armedWith(weapon.fire),
      ...regaliaColors('#8c1020', '#ffc04a', '#ff4a14', '#240810'),
    }),
  ),
  lord(
    'iron-wall',
    602160,
    SIZE,
    figureShader(['hero', 'weapon', 'wear', 'regalia'], {
      ...armour,
      HEADLESS: 1,
      WEAR: WORN.hornedHelmet,
      WEAPON: HELD.hammer,
      CAPE: 1,
      BULK: '.055',
    }),
    upright({
      ...bodyColors('#5a6478', '#2c4a7c', '#6a7488', '#e8c060', '#e8c060', '#2c5aa8', '#2a3040', '#5fd0ff'),
      ...costumeColors('#2c6ad0', '#e8c060', '#8fe8ff', '#7c8698'),
      ...weaponColors('#98a2b4', '#eef4ff', '#e8c060', '#3a3040', '#5fd0ff', '#2c6ad0'),
      ...regaliaColors('#2458b8', '#e8c060', '#8fe8ff', '#1c2c54'),
    }),
  ),
  lord(
    'frozen-edge',
    602161,
    SIZE,
    person({ ...habit, ...taoistWoman, STYLE: HAIR.buns, WEAPON: HELD.sword, SHARDS: 1 }),
    upright({
      ...bodyColors('#f0f6ff', '#eef6ff', '#a8d0f4', '#3a7cc8', '#cfe4ff', '#3a7cc8', '#34508c', '#3a9cf0'),
      ...hairColors('#26406c', '#8fc0ff', '#cfe4ff', '#3a7cc8', '#8fe0ff'),
      ...weaponColors('#a8e4ff', '#ffffff', '#cfe4ff', '#2a4a7c', '#5fd0ff', '#3a7cc8'),
      ...regaliaColors('#a8d0f4', '#cfe4ff', '#7fd8ff', '#2a5a9c'),
    }),
  ),
  lord(
    'thunder-drummer',
    602162,
    SIZE,
    person({
      ...armour,
      STYLE: HAIR.topknot,
      GAZE: 1,
      WEAPON: HELD.hammer,
      DRUMS: 1,
      BEARD: '.06',
      BULK: '.022',
    }),
    upright({
      ...bodyColors('#6a7cc8', '#3a2c6c', '#4a3c88', '#ffd84a', '#ffcf4a', '#e8c02c', '#1c1838', '#fff27a'),
      ...hairColors('#e8d84a', '#fffbd0', '#ffcf4a', '#6a4ad0', '#fff27a'),
      ...weaponColors('#8a7cd8', '#fff8c0', '#ffcf4a', '#3a2c5c', '#fff27a', '#6a4ad0'),
      ...regaliaColors('#4a2ca0', '#ffcf4a', '#6a3ad0', '#1c1838'),
    }),
  ),
  lord(
    'keeper-of-the-vault',
    602164,
    SIZE,
    figureShader(['weapon', 'golem', 'regalia'], {
      ...warriorMan,
      KIND: GOLEM.bronze,
      WEAPON: HELD.goldenMallet,
      RICHES: 1,
    }),
    upright({
      ...golemColors('#d89a3c', '#ffd24a', '#b82428', '#ffffff'),
      ...weaponColors('#ffd24a', '#fff4b0', '#ffc52e', '#8a2418', '#3fe0a0', '#d0202c'),
      ...regaliaColors('#b82428', '#ffd75a', '#3fe0a0', '#6a4424'),
    }),
  ),
  lord(
    'dragon-of-riches',
    602165,
    SIZE,
    headed(FIEND.dragon, { ...habit, WEAPON: HELD.cane, RICHES: 1 }),
    upright({
      ...demonColors('#d8a02c', '#fff0c0', '#a8281c', '#ff5a2a', '#ff7a3a', '#fff0c8'),
      ...bodyColors('#d8a02c', '#1f5a8c', '#fff0c0', '#ffcf3a', '#ffd75a', '#c8281c', '#142c4a', '#3fd0ff'),
      ...armedWith(weapon.cane),
      ...regaliaColors('#1f5a8c', '#ffcf3a', '#3fd0ff', '#6a4424'),
    }),
  ),
  lord(
    'fiend-of-riches',
    602166,
    SIZE,
    headed(FIEND.imp, { ...robe, WEAPON: HELD.brush, CAPE: 1, FORTUNE: 1, BULK: '.034' }),
    upright(
      {
        ...demonColors('#4a7cc8', '#d8ecff', '#142040', '#ffe04a', '#ffcf3a', '#ffd75a'),
        ...bodyColors('#4a7cc8', '#8c1c6a', '#ffe8b0', '#ffcf3a', '#ffd75a', '#1f8a7c', '#340c2c', '#ffcf3a'),
        ...armedWith(weapon.brush),
        ...regaliaColors('#b8247c', '#ffcf3a', '#ffe07a', '#340c2c'),
      },
      { aside: true },
    ),
  ),
  lord(
    'dragon-under-the-moon',
    602167,
    SIZE,
    headed(FIEND.dragon, { ...armour, WEAPON: HELD.halberd, MOON: DISC.moon, CAPE: 1 }),
    upright(
      {
        ...demonColors('#5a7ad0', '#e8f0ff', '#d8e4ff', '#fff27a', '#b8d0ff', '#f4f8ff'),
        ...bodyColors('#5a7ad0', '#1c2c6c', '#3a4c98', '#c8d8ff', '#d8e0f8', '#6a8ae8', '#101c44', '#8fd0ff'),
        ...weaponColors('#a8c0f0', '#ffffff', '#d8e0f8', '#1c2850', '#8fd0ff', '#b8d0ff'),
        ...regaliaColors('#2c3c94', '#d8e0f8', '#fff6cc', '#101c44'),
      },
      { aside: true },
    ),
  ),
  lord(
    'watchman-of-the-sea',
    602171,
    SIZE,
    figureShader(['weapon', 'golem', 'regalia'], {
      ...warriorMan,
      KIND: GOLEM.bronze,
      WEAPON: HELD.anchor,
      HELM: 1,
    }),
    upright({
      ...golemColors('#2f8a84', '#d8a84a', '#1c4a7c', '#fff2a0'),
      ...weaponColors('#5a7c84', '#c8f0e8', '#d8a84a', '#6a4a30', '#5ff0e0', '#1c4a7c'),
      ...regaliaColors('#1c4a7c', '#e8b84a', '#5ff0e0', '#7a4c2c'),
    }),
  ),
  lord(
    'snake-of-the-waves',
    602172,
    SIZE,
    person({
      ...plainMan,
      STYLE: HAIR.topknot,
      GAZE: 1,
      LEGLESS: 1,
      WEAPON: HELD.trident,
      COILS: 1,
      SPIKES: 1,
    }),
    upright({
      ...bodyColors('#a8e0c8', '#1c8a7c', '#e0fff0', '#ffcf5a', '#ffcf5a', '#ffcf5a', '#0c3c3c', '#ffe04a'),
      ...hairColors('#14504c', '#5fd8b8', '#ffcf5a', '#1c8a7c', '#ffe04a'),
      ...weaponColors('#8ff0d0', '#ffffff', '#ffcf5a', '#1c4a4c', '#5ff0d0', '#1c8a7c'),
      ...regaliaColors('#1fa088', '#ffcf5a', '#8ffff0', '#0c3c3c'),
    }),
  ),
  lord(
    'wolf-of-the-surf',
    602173,
    SIZE,
    headed(FIEND.wolf, { ...armour, WEAPON: HELD.spear, PENNANTS: 1, BULK: '.030' }),
    upright(
      {
        ...demonColors('#3a6ab0', '#f0faff', '#142c54', '#ffe04a', '#5fd0ff', '#f4fdff'),
        ...bodyColors('#3a6ab0', '#14386c', '#e0f0ff', '#8fe0ff', '#d8e4f0', '#1f7ac8', '#0c2040', '#5fe8ff'),
        ...weaponColors('#b8e8ff', '#ffffff', '#d8e4f0', '#1c3458', '#5fe8ff', '#5fd0ff'),
        ...regaliaColors('#2a8ae0', '#e0ecf8', '#8ff0ff', '#0c2040'),
      },
      { aside: true },
    ),
  ),
  lord(
    'first-emperor',
    602168,
    SIZE,
    person({ ...robe, STYLE: HAIR.topknot, BEARD: '.18', WEAPON: HELD.sword, BOARD: 1, FIRE: 1 }),
    upright({
      ...bodyColors('#ffe4c8', '#e8a81c', '#a3141f', '#fff0b0', '#ffd75a', '#a3141f', '#4a1418', '#8a4a1c'),
      ...hairColors('#2a1c1c', '#8a6a5a', '#ffd75a', '#a3141f', '#ff5a2a'),
      ...weaponColors('#ffe9a0', '#ffffff', '#ffd75a', '#7c1418', '#ff5a2a', '#a3141f'),
      ...regaliaColors('#e8a81c', '#ffd75a', '#ff7a1c', '#3a1014'),
    }),
  ),
  lord(
    'jade-wolf',
    602135,
    1.5,
    beast(BEAST.wolf, { SHARDS: 1 }),
    animal(animalColors('#3a8a6c', '#e8fff0', '#0c2c24', '#fff27a', '#5fffb0')),
  ),
  lord(
    'rainbow-phoenix',
    602146,
    1.5,
    beast(BEAST.bird, { TRAIN: TAIL.peacock }),
    animal(animalColors('#2a8ad0', '#ffffff', '#1a2a6c', '#ffe04a', '#3fe0b8'), 'flies'),
  ),
  lord(
    'phoenix-of-dark-fire',
    602156,
    1.5,
    beast(BEAST.bird, { TRAIN: TAIL.fire }),
    animal(animalColors('#3a1438', '#ffd0b0', '#14081c', '#ffe04a', '#ff3a1c'), 'flies'),
  ),
]
