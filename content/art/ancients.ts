// The bosses of the lands that open last: gods and creatures of the first age, and those who guard their treasures.
// Columns of `lord`: name, model id, size compared to a player, shader, moves.
import { animalColors, bodyColors, demonColors, golemColors, hairColors } from './bosses'
import { animal, armedWith, beast, upright, walker } from './creatures'
import { costumeColors, figureShader, weaponColors } from './folk'
import { acting, floats } from './gaits'
import { enlarged } from './heroes'
import {
  armour,
  BEAST,
  BELOW,
  DISC,
  FIEND,
  GOLEM,
  HAIR,
  HELD,
  habit,
  lady,
  MONSTER_HEAD,
  robe,
  TAIL,
  WALKER,
  WORN,
  warriorMan,
  warriorWoman,
} from './kinds'
import { headed, lord, person, plumeColors, regaliaColors, SIZE } from './lords'
import { paints, weapon } from './palettes'
import type { Recipe } from './recipe'

export const ancients: Recipe[] = [
  lord(
    'master-of-the-trial',
    602163,
    SIZE,
    person({ ...habit, STYLE: HAIR.topknot, WEAPON: HELD.sword, BLADES: 1, BEARD: '.18' }),
    upright({
      ...bodyColors('#ffe4d0', '#f4f4f8', '#2c3448', '#c8a04a', '#e8c870', '#2c3448', '#2a3040', '#4a6a9c'),
      ...hairColors('#f4f4fa', '#ffffff', '#e8c870', '#2c3448', '#5fd0ff'),
      ...weaponColors('#cfe0f0', '#ffffff', '#e8c870', '#2c3448', '#5fd0ff', '#c8303a'),
      ...regaliaColors('#f4f4f8', '#e8c870', '#9fd8ff', '#2c3448'),
    }),
  ),
  lord(
    'ox-of-the-first-age',
    602174,
    SIZE,
    headed(FIEND.ox, { ...armour, HORNS: 1, TUSKS: 1, WEAPON: HELD.axe, BULK: '.048' }),
    upright(
      {
        ...demonColors('#8a2c24', '#e8a88a', '#1c1014', '#ffe04a', '#ffcf3a', '#f4e8cc'),
        ...bodyColors('#8a2c24', '#5a1c1c', '#3a2c30', '#e8b04a', '#e8b04a', '#d8401c', '#1c1418', '#ff7a2a'),
        ...weaponColors('#c8ccd8', '#ffffff', '#e8b04a', '#4a2418', '#ff7a2a', '#d8401c'),
        ...regaliaColors('#5a1c1c', '#e8b04a', '#ff7a2a', '#e8d8b8'),
      },
      { aside: true },
    ),
  ),
  lord(
    'fox-of-the-first-age',
    602175,
    SIZE,
    headed(FIEND.wolf, { ...habit, WEAPON: HELD.monkStaff, TAILS: 9, BULK: '.0' }),
    upright(
      {
        ...demonColors('#f4e0d0', '#ffffff', '#a82c3c', '#ff4a5a', '#c8202c', '#fff4e0'),
        ...bodyColors('#f4e0d0', '#2c1c3c', '#f0d8b0', '#ffb83c', '#ffcf5a', '#c8202c', '#1c1424', '#ff6a3a'),
        ...weaponColors('#ffcf5a', '#ffffff', '#ffcf5a', '#4a1c24', '#ff6a3a', '#c8202c'),
        ...regaliaColors('#f4e0d0', '#ffcf5a', '#e8303c', '#4a1c24'),
      },
      { aside: true },
    ),
  ),
  lord(
    'scorpion-of-the-first-age',
    602176,
    SIZE,
    // a lady in armour in place of the robe
    person({ ...lady, ...warriorWoman, LEGLESS: 1, WEAPON: HELD.trident, CRAWLS: 1, SPIKES: 1 }),
    upright(
      {
        ...bodyColors('#ffe0c8', '#1c2c3c', '#2c4a54', '#3fe0c8', '#e8b84a', '#1f8a8c', '#14202c', '#3fe0c8'),
        ...hairColors('#142430', '#4a9ca8', '#e8b84a', '#1f8a8c', '#5ff0e0'),
        ...weaponColors('#8ff0e0', '#ffffff', '#e8b84a', '#1c3440', '#5ff0e0', '#1f8a8c'),
        ...regaliaColors('#24404c', '#e8b84a', '#3fe0c8', '#14202c'),
      },
      { aside: true },
    ),
  ),
  lord(
    'black-bear-of-the-mountain',
    602177,
    1.5,
    walker(WALKER.bear),
    animal(animalColors('#2c2838', '#f4ecd8', '#14101c', '#ffc83a', '#8a9484')),
  ),
  lord(
    'ox-on-one-leg',
    602178,
    1.5,
    walker(WALKER.oneLeggedOx),
    animal(animalColors('#4a6aa8', '#d8e4f4', '#1c2444', '#fff27a', '#ffe04a')),
  ),
  lord(
    'beast-that-knows-all',
    602179,
    1.5,
    walker(WALKER.qilin, { GOAT: 1 }),
    animal(animalColors('#f0f4fc', '#ffffff', '#3a4a7c', '#5fd8ff', '#b8d8f8')),
  ),
  lord(
    'azure-dragon',
    602181,
    1.5,
    beast(BEAST.serpent, { HORNS: 1, LONG: 1, CLOUDS: BELOW.clouds }),
    animal(animalColors('#1f7ac8', '#f4f0c8', '#0c2450', '#ffe04a', '#5fe0c8')),
  ),
  lord(
    'winged-dragon',
    602182,
    1.5,
    beast(BEAST.serpent, { HORNS: 1, LONG: 1, WINGS: 1, FROST: 1 }),
    animal(animalColors('#e8a824', '#fff4d0', '#4a2414', '#ff4a3a', '#3a8af0')),
  ),
  lord(
    'candle-dragon',
    602183,
    1.5,
    beast(BEAST.serpent, { HORNS: 1, LONG: 1, PEARL: 1 }),
    animal(animalColors('#a81c24', '#ffc88a', '#1c0810', '#ffe86a', '#ff7a1c')),
  ),
  lord(
    'dragon-of-the-cold-sea',
    602184,
    1.5,
    beast(BEAST.serpent, { LONG: 1, CLOUDS: BELOW.waves }),
    animal(animalColors('#2f8ab8', '#e0f8f4', '#0c3050', '#fff27a', '#3fc8d8')),
  ),
  lord(
    'twin-serpents',
    602185,
    1.5,
    beast(BEAST.serpent, { HEADS: 2 }),
    animal(animalColors('#eef4fa', '#d8d0b8', '#2c2840', '#5ff0ff', '#8a7cff')),
  ),
  lord(
    'snake-with-nine-heads',
    602186,
    1.5,
    beast(BEAST.serpent, { HEADS: 9 }),
    animal(animalColors('#3f8a5c', '#e8e08a', '#14281c', '#ff4a3a', '#a83cc8')),
  ),
  lord(
    'turtle-and-snake',
    602187,
    2,
    beast(BEAST.turtle, { SERPENT: 1 }),
    animal(animalColors('#34465c', '#8ab0a8', '#101820', '#ffd84a', '#2fb878')),
  ),
  lord(
    'luan-of-the-valley',
    602188,
    1.5,
    beast(BEAST.bird, { TRAIN: TAIL.luan }),
    animal(animalColors('#1fa89c', '#f0fff4', '#0c4a52', '#ffe07a', '#2f6ae0'), 'flies'),
  ),
  lord(
    'fox-of-the-valley',
    602189,
    1.5,
    beast(BEAST.fox, { TAILS: 9, WISPS: 1 }),
    animal(animalColors('#ff9a4a', '#fff6e4', '#7c2c1c', '#ffd84a', '#e8342c')),
  ),
  lord(
    'winged-bear-of-chaos',
    602190,
    SIZE,
    figureShader(['hero', 'weapon', 'plumed', 'fiend', 'regalia'], {
      ...armour,
      KIND: FIEND.ox,
      BEAR: 1,
      ...MONSTER_HEAD,
      REACH: '1.05',
      WEAPON: HELD.club,
      TUSKS: 1,
      BULK: '.055',
    }),
    upright({
      ...demonColors('#4a2c50', '#d8a8c0', '#1c1024', '#ffd84a', '#c83a6a', '#f4e8d0'),
      ...bodyColors('#4a2c50', '#2c1c34', '#5a4060', '#e87a4a', '#d8a050', '#c83a4a', '#1c1024', '#ff8a3a'),
      ...weaponColors('#7a5a6a', '#ffd0a0', '#d8a050', '#3a2434', '#ff8a3a', '#c83a4a'),
      ...regaliaColors('#2c1c34', '#d8a050', '#ff8a3a', '#e8d8c0'),
      ...plumeColors('#3a1c44', '#8a2c5a', '#ff8a3a', '#ffd08a'),
    }),
  ),
  lord(
    'general-of-dragon-bones',
    602191,
    SIZE,
    headed(FIEND.dragon, { ...armour, WEAPON: HELD.halberd, RIBS: 1, BULK: '.030' }),
    upright(
      {
        ...demonColors('#5a1c24', '#ffd8a8', '#e85a1c', '#ffe04a', '#ff7a2a', '#f4ead4'),
        ...bodyColors('#5a1c24', '#2c1418', '#4a3438', '#f0e4c8', '#e8dcc0', '#d8401c', '#1c0c10', '#ff7a2a'),
        ...weaponColors('#f0e8d4', '#ffffff', '#d8c8a0', '#5a2420', '#ff7a2a', '#d8401c'),
        ...regaliaColors('#8c2018', '#e8dcc0', '#ff7a2a', '#efe4cc'),
      },
      { aside: true },
    ),
  ),
  lord(
    'scorpion-that-eats-dragons',
    602192,
    SIZE,
    figureShader(['hero', 'weapon', 'wear', 'regalia'], {
      ...armour,
      HEADLESS: 1,
      LEGLESS: 1,
      WEAR: WORN.hornedHelmet,
      WEAPON: HELD.scythe,
      CRAWLS: 1,
      BULK: '.020',
    }),
    upright(
      {
        ...bodyColors('#3a2c44', '#34203c', '#4a3454', '#b8e04a', '#c8b890', '#7a2c9c', '#1c1024', '#b8ff4a'),
        ...costumeColors('#7a2c9c', '#e8dcc0', '#c8ff5a', '#5a4468'),
        ...weaponColors('#d8f0a0', '#ffffff', '#c8b890', '#2c1c34', '#b8ff4a', '#7a2c9c'),
        ...regaliaColors('#4a2460', '#e8dcc0', '#b8ff4a', '#24142c'),
      },
      { aside: true },
    ),
  ),
  lord(
    'giant-who-opened-heaven',
    602193,
    SIZE,
    figureShader(['weapon', 'golem', 'regalia'], {
      ...warriorMan,
      KIND: GOLEM.stone,
      WEAPON: HELD.axe,
      MOON: DISC.yinYang,
    }),
    upright(
      {
        ...golemColors('#b8804c', '#5c9c48', '#ffe08a', '#fff6c0'),
        ...weaponColors('#dfe6f0', '#ffffff', '#ffcf5a', '#5a3420', '#5fd8ff', '#c8301c'),
        ...regaliaColors('#1c2030', '#ffcf5a', '#f8f8ff', '#1c2030'),
      },
      { aside: true },
    ),
  ),
  lord(
    'stone-rider-of-the-tomb',
    602194,
    SIZE,
    figureShader(['hero', 'weapon', 'wear', 'regalia', 'steed'], {
      ...armour,
      LEGLESS: 1,
      GAZE: 1,
      WEAR: WORN.clayKnot,
      WEAPON: HELD.spear,
      CAPE: 1,
    }),
    upright(
      {
        ...bodyColors('#b8b0a0', '#7c7c74', '#94948a', '#5ad8b8', '#a89c80', '#3a8a78', '#5c5a52', '#5fffd0'),
        ...costumeColors('#6c6a60', '#3a8a78', '#5fffd0', '#8c8a7e'),
        ...weaponColors('#8cb8a8', '#d8fff0', '#a89c80', '#5c5a4e', '#5fffd0', '#3a8a78'),
        ...regaliaColors('#4a7c70', '#b8ac8c', '#5fffd0', '#54584e'),
        ...paints({ Coat: '#a09c8e', Mane: '#4fe0b8', Bard: '#6c7268', Rein: '#c8c0a0' }),
      },
      { aside: true },
    ),
  ),
  lord(
    'fox-who-died-for-heaven',
    602195,
    SIZE,
    person({ ...lady, WEAPON: HELD.lantern, EARS: 1, TAILS: 7, SPIKES: 1 }),
    acting(
      {
        ...bodyColors('#e8ecf8', '#f4f4f8', '#2c3048', '#5a6a9c', '#c8d0e0', '#2c3048', '#1c2034', '#6ac8ff'),
        ...hairColors('#20243a', '#6a7cb8', '#c8d0e0', '#f4f4f8', '#6ac8ff'),
        ...weaponColors('#ffffff', '#ffffff', '#c8d0e0', '#2c3048', '#6ae0ff', '#f4f4f8'),
        ...regaliaColors('#2c3048', '#c8d0e0', '#6ad0ff', '#1c2034'),
      },
      floats,
    ),
  ),
  lord(
    'emperor-of-the-beginning',
    602196,
    SIZE,
    person({ ...robe, STYLE: HAIR.topknot, BEARD: '.20', WEAPON: HELD.sword, BOARD: 1, STOLE: 1 }),
    upright({
      ...bodyColors('#ffe8d4', '#f8f8ff', '#3a2c7c', '#ffcf4a', '#ffd75a', '#5a3ab8', '#2c2050', '#6a4ad8'),
      ...hairColors('#f0f0f8', '#ffffff', '#ffd75a', '#5a3ab8', '#8f7aff'),
      ...weaponColors('#ffe9a0', '#ffffff', '#ffd75a', '#3a2c7c', '#8f7aff', '#5a3ab8'),
      ...regaliaColors('#8a6af0', '#ffd75a', '#fff0a0', '#2c2050'),
    }),
  ),
  lord(
    'bull-that-splits-the-earth',
    602207,
    1.5,
    walker(WALKER.bull),
    animal(animalColors('#4a342c', '#e8d8b8', '#1c1214', '#ffd84a', '#ff6a1c')),
  ),
  lord(
    'luan-of-the-burning-valley',
    602208,
    1.5,
    beast(BEAST.bird, { TRAIN: TAIL.luan }),
    animal(animalColors('#c8281c', '#fff0c0', '#3a0c14', '#ffe04a', '#5a1438'), 'flies'),
  ),
  lord(
    'asura-of-purgatory',
    602209,
    SIZE,
    figureShader(['hero', 'hair', 'weapon', 'wear'], {
      ...armour,
      STYLE: HAIR.topknot,
      WEAR: WORN.moreArms,
      WEAPON: HELD.flamingSword,
      BULK: '.030',
    }),
    upright({
      ...bodyColors('#5c86d8', '#5a1420', '#8a2430', '#ffb03c', '#ffc84a', '#ff5a1c', '#2c0c14', '#ffd24a'),
      ...hairColors('#ff6a1c', '#ffe07a', '#ffcf4a', '#a3202c', '#ffd24a'),
      ...costumeColors('#5c86d8', '#ffc84a', '#ffd24a', '#ffe8c8'),
      ...armedWith(weapon.fire),
    }),
  ),
  lord(
    'dragon-of-the-pool-of-blood',
    602210,
    1.5,
    beast(BEAST.serpent, { LONG: 1, CLOUDS: BELOW.waves }),
    animal(animalColors('#5a1c3c', '#ffd0c0', '#1c0814', '#ffe04a', '#d8203c')),
  ),
  lord(
    'wolf-god-of-the-snow',
    602211,
    SIZE,
    headed(FIEND.wolf, { ...habit, WEAPON: HELD.staff, CAPE: 1, SHARDS: 1 }),
    upright(
      {
        ...demonColors('#f4f8ff', '#ffffff', '#7ca8e0', '#5fe0ff', '#8fd8ff', '#f4fdff'),
        ...bodyColors('#f4f8ff', '#2c4a8c', '#e8f4ff', '#c8e4ff', '#d8e4f4', '#5a9ce0', '#1c2c54', '#5fe0ff'),
        ...weaponColors('#ffffff', '#ffffff', '#d8e4f4', '#2c3c6c', '#7fe8ff', '#5a9ce0'),
        ...regaliaColors('#e0ecfc', '#d8e4f4', '#7fdcff', '#2a5a9c'),
      },
      { aside: true },
    ),
  ),
]

/**
 * The large versions of the holy beasts, for their window. They are enlarged less than people, since they are already
 * larger on the map. The fourth one, the white tiger, is among the partners.
 */
export const holyBeasts: Recipe[] = [
  ...ancients.filter(({ name }) => ['azure-dragon', 'turtle-and-snake'].includes(name)),
  lord(
    'vermilion-bird',
    602225,
    1.5,
    beast(BEAST.bird, { TRAIN: TAIL.fire }),
    animal(animalColors('#d8301c', '#ffe6a0', '#6a1014', '#fff07a', '#ffa02a'), 'flies'),
  ),
].map(small => enlarged(small, 1.5))
