// Those who were there before all others, and those who guard what is theirs: bosses of lands that open late.
import { creature, demon, dressed, haired } from './bosses'
import { animal, beast, held, upright, walker } from './creatures'
import { arm, dress, worn } from './folk'
import { acting, floats } from './gaits'
import { enlarged } from './heroes'
import {
  armour,
  DRAGON,
  habit,
  headed,
  lady,
  OX,
  one,
  person,
  plumes,
  regal,
  robe,
  SIZE,
  WOLF,
} from './lords'
import { paints, weapon } from './palettes'
import type { Recipe } from './recipe'

export const ancients: Recipe[] = [
  one(
    'master-of-the-trial',
    602163,
    SIZE,
    person({ ...habit, STYLE: 1, WEAPON: 4, BLADES: 1, BEARD: '.18' }),
    upright({
      ...dressed('#ffe4d0', '#f4f4f8', '#2c3448', '#c8a04a', '#e8c870', '#2c3448', '#2a3040', '#4a6a9c'),
      ...haired('#f4f4fa', '#ffffff', '#e8c870', '#2c3448', '#5fd0ff'),
      ...arm('#cfe0f0', '#ffffff', '#e8c870', '#2c3448', '#5fd0ff', '#c8303a'),
      ...regal('#f4f4f8', '#e8c870', '#9fd8ff', '#2c3448'),
    }),
  ),
  one(
    'ox-of-the-first-age',
    602174,
    SIZE,
    headed(OX, { ...armour, HORNS: 1, TUSKS: 1, WEAPON: 6, BULK: '.048' }),
    upright(
      {
        ...demon('#8a2c24', '#e8a88a', '#1c1014', '#ffe04a', '#ffcf3a', '#f4e8cc'),
        ...dressed('#8a2c24', '#5a1c1c', '#3a2c30', '#e8b04a', '#e8b04a', '#d8401c', '#1c1418', '#ff7a2a'),
        ...arm('#c8ccd8', '#ffffff', '#e8b04a', '#4a2418', '#ff7a2a', '#d8401c'),
        ...regal('#5a1c1c', '#e8b04a', '#ff7a2a', '#e8d8b8'),
      },
      { aside: true },
    ),
  ),
  one(
    'fox-of-the-first-age',
    602175,
    SIZE,
    headed(WOLF, { ...habit, WEAPON: 16, TAILS: 9, BULK: '.0' }),
    upright(
      {
        ...demon('#f4e0d0', '#ffffff', '#a82c3c', '#ff4a5a', '#c8202c', '#fff4e0'),
        ...dressed('#f4e0d0', '#2c1c3c', '#f0d8b0', '#ffb83c', '#ffcf5a', '#c8202c', '#1c1424', '#ff6a3a'),
        ...arm('#ffcf5a', '#ffffff', '#ffcf5a', '#4a1c24', '#ff6a3a', '#c8202c'),
        ...regal('#f4e0d0', '#ffcf5a', '#e8303c', '#4a1c24'),
      },
      { aside: true },
    ),
  ),
  one(
    'scorpion-of-the-first-age',
    602176,
    SIZE,
    person({ ...lady, JOB: 1, LEGLESS: 1, WEAPON: 10, CRAWLS: 1, SPIKES: 1 }),
    upright(
      {
        ...dressed('#ffe0c8', '#1c2c3c', '#2c4a54', '#3fe0c8', '#e8b84a', '#1f8a8c', '#14202c', '#3fe0c8'),
        ...haired('#142430', '#4a9ca8', '#e8b84a', '#1f8a8c', '#5ff0e0'),
        ...arm('#8ff0e0', '#ffffff', '#e8b84a', '#1c3440', '#5ff0e0', '#1f8a8c'),
        ...regal('#24404c', '#e8b84a', '#3fe0c8', '#14202c'),
      },
      { aside: true },
    ),
  ),
  one(
    'black-bear-of-the-mountain',
    602177,
    1.5,
    walker(8),
    animal(creature('#2c2838', '#f4ecd8', '#14101c', '#ffc83a', '#8a9484')),
  ),
  one(
    'ox-on-one-leg',
    602178,
    1.5,
    walker(9),
    animal(creature('#4a6aa8', '#d8e4f4', '#1c2444', '#fff27a', '#ffe04a')),
  ),
  one(
    'beast-that-knows-all',
    602179,
    1.5,
    walker(7, { GOAT: 1 }),
    animal(creature('#f0f4fc', '#ffffff', '#3a4a7c', '#5fd8ff', '#b8d8f8')),
  ),
  one(
    'azure-dragon',
    602181,
    1.5,
    beast(6, { HORNS: 1, LONG: 1, CLOUDS: 1 }),
    animal(creature('#1f7ac8', '#f4f0c8', '#0c2450', '#ffe04a', '#5fe0c8')),
  ),
  one(
    'winged-dragon',
    602182,
    1.5,
    beast(6, { HORNS: 1, LONG: 1, WINGS: 1, FROST: 1 }),
    animal(creature('#e8a824', '#fff4d0', '#4a2414', '#ff4a3a', '#3a8af0')),
  ),
  one(
    'candle-dragon',
    602183,
    1.5,
    beast(6, { HORNS: 1, LONG: 1, PEARL: 1 }),
    animal(creature('#a81c24', '#ffc88a', '#1c0810', '#ffe86a', '#ff7a1c')),
  ),
  one(
    'dragon-of-the-cold-sea',
    602184,
    1.5,
    beast(6, { LONG: 1, CLOUDS: 2 }),
    animal(creature('#2f8ab8', '#e0f8f4', '#0c3050', '#fff27a', '#3fc8d8')),
  ),
  one(
    'twin-serpents',
    602185,
    1.5,
    beast(6, { HEADS: 2 }),
    animal(creature('#eef4fa', '#d8d0b8', '#2c2840', '#5ff0ff', '#8a7cff')),
  ),
  one(
    'snake-with-nine-heads',
    602186,
    1.5,
    beast(6, { HEADS: 9 }),
    animal(creature('#3f8a5c', '#e8e08a', '#14281c', '#ff4a3a', '#a83cc8')),
  ),
  one(
    'turtle-and-snake',
    602187,
    2,
    beast(5, { SERPENT: 1 }),
    animal(creature('#34465c', '#8ab0a8', '#101820', '#ffd84a', '#2fb878')),
  ),
  one(
    'luan-of-the-valley',
    602188,
    1.5,
    beast(4, { TRAIN: 3 }),
    animal(creature('#1fa89c', '#f0fff4', '#0c4a52', '#ffe07a', '#2f6ae0'), 'flies'),
  ),
  one(
    'fox-of-the-valley',
    602189,
    1.5,
    beast(2, { TAILS: 9, WISPS: 1 }),
    animal(creature('#ff9a4a', '#fff6e4', '#7c2c1c', '#ffd84a', '#e8342c')),
  ),
  one(
    'winged-bear-of-chaos',
    602190,
    SIZE,
    dress(['hero', 'weapon', 'plumed', 'fiend', 'regalia'], {
      ...armour,
      KIND: OX,
      BEAR: 1,
      HEAD: 1,
      HEADLESS: 1,
      REACH: '1.05',
      WEAPON: 5,
      TUSKS: 1,
      BULK: '.055',
    }),
    upright({
      ...demon('#4a2c50', '#d8a8c0', '#1c1024', '#ffd84a', '#c83a6a', '#f4e8d0'),
      ...dressed('#4a2c50', '#2c1c34', '#5a4060', '#e87a4a', '#d8a050', '#c83a4a', '#1c1024', '#ff8a3a'),
      ...arm('#7a5a6a', '#ffd0a0', '#d8a050', '#3a2434', '#ff8a3a', '#c83a4a'),
      ...regal('#2c1c34', '#d8a050', '#ff8a3a', '#e8d8c0'),
      ...plumes('#3a1c44', '#8a2c5a', '#ff8a3a', '#ffd08a'),
    }),
  ),
  one(
    'general-of-dragon-bones',
    602191,
    SIZE,
    headed(DRAGON, { ...armour, WEAPON: 11, RIBS: 1, BULK: '.030' }),
    upright(
      {
        ...demon('#5a1c24', '#ffd8a8', '#e85a1c', '#ffe04a', '#ff7a2a', '#f4ead4'),
        ...dressed('#5a1c24', '#2c1418', '#4a3438', '#f0e4c8', '#e8dcc0', '#d8401c', '#1c0c10', '#ff7a2a'),
        ...arm('#f0e8d4', '#ffffff', '#d8c8a0', '#5a2420', '#ff7a2a', '#d8401c'),
        ...regal('#8c2018', '#e8dcc0', '#ff7a2a', '#efe4cc'),
      },
      { aside: true },
    ),
  ),
  one(
    'scorpion-that-eats-dragons',
    602192,
    SIZE,
    dress(['hero', 'weapon', 'wear', 'regalia'], {
      ...armour,
      HEADLESS: 1,
      LEGLESS: 1,
      WEAR: 5,
      WEAPON: 21,
      CRAWLS: 1,
      BULK: '.020',
    }),
    upright(
      {
        ...dressed('#3a2c44', '#34203c', '#4a3454', '#b8e04a', '#c8b890', '#7a2c9c', '#1c1024', '#b8ff4a'),
        ...worn('#7a2c9c', '#e8dcc0', '#c8ff5a', '#5a4468'),
        ...arm('#d8f0a0', '#ffffff', '#c8b890', '#2c1c34', '#b8ff4a', '#7a2c9c'),
        ...regal('#4a2460', '#e8dcc0', '#b8ff4a', '#24142c'),
      },
      { aside: true },
    ),
  ),
  one(
    'giant-who-opened-heaven',
    602193,
    SIZE,
    dress(['weapon', 'golem', 'regalia'], { JOB: 1, SEX: 1, KIND: 1, WEAPON: 6, MOON: 2 }),
    upright(
      {
        ...paints({ Rock: '#b8804c', Crust: '#5c9c48', Seam: '#ffe08a', EyeLight: '#fff6c0' }),
        ...arm('#dfe6f0', '#ffffff', '#ffcf5a', '#5a3420', '#5fd8ff', '#c8301c'),
        ...regal('#1c2030', '#ffcf5a', '#f8f8ff', '#1c2030'),
      },
      { aside: true },
    ),
  ),
  one(
    'stone-rider-of-the-tomb',
    602194,
    SIZE,
    dress(['hero', 'weapon', 'wear', 'regalia', 'steed'], {
      ...armour,
      LEGLESS: 1,
      GAZE: 1,
      WEAR: 6,
      WEAPON: 7,
      CAPE: 1,
    }),
    upright(
      {
        ...dressed('#b8b0a0', '#7c7c74', '#94948a', '#5ad8b8', '#a89c80', '#3a8a78', '#5c5a52', '#5fffd0'),
        ...worn('#6c6a60', '#3a8a78', '#5fffd0', '#8c8a7e'),
        ...arm('#8cb8a8', '#d8fff0', '#a89c80', '#5c5a4e', '#5fffd0', '#3a8a78'),
        ...regal('#4a7c70', '#b8ac8c', '#5fffd0', '#54584e'),
        ...paints({ Coat: '#a09c8e', Mane: '#4fe0b8', Bard: '#6c7268', Rein: '#c8c0a0' }),
      },
      { aside: true },
    ),
  ),
  one(
    'fox-who-died-for-heaven',
    602195,
    SIZE,
    person({ ...lady, WEAPON: 22, EARS: 1, TAILS: 7, SPIKES: 1 }),
    acting(
      {
        ...dressed('#e8ecf8', '#f4f4f8', '#2c3048', '#5a6a9c', '#c8d0e0', '#2c3048', '#1c2034', '#6ac8ff'),
        ...haired('#20243a', '#6a7cb8', '#c8d0e0', '#f4f4f8', '#6ac8ff'),
        ...arm('#ffffff', '#ffffff', '#c8d0e0', '#2c3048', '#6ae0ff', '#f4f4f8'),
        ...regal('#2c3048', '#c8d0e0', '#6ad0ff', '#1c2034'),
      },
      floats,
    ),
  ),
  one(
    'emperor-of-the-beginning',
    602196,
    SIZE,
    person({ ...robe, STYLE: 1, BEARD: '.20', WEAPON: 4, BOARD: 1, STOLE: 1 }),
    upright({
      ...dressed('#ffe8d4', '#f8f8ff', '#3a2c7c', '#ffcf4a', '#ffd75a', '#5a3ab8', '#2c2050', '#6a4ad8'),
      ...haired('#f0f0f8', '#ffffff', '#ffd75a', '#5a3ab8', '#8f7aff'),
      ...arm('#ffe9a0', '#ffffff', '#ffd75a', '#3a2c7c', '#8f7aff', '#5a3ab8'),
      ...regal('#8a6af0', '#ffd75a', '#fff0a0', '#2c2050'),
    }),
  ),
  one(
    'bull-that-splits-the-earth',
    602207,
    1.5,
    walker(10),
    animal(creature('#4a342c', '#e8d8b8', '#1c1214', '#ffd84a', '#ff6a1c')),
  ),
  one(
    'luan-of-the-burning-valley',
    602208,
    1.5,
    beast(4, { TRAIN: 3 }),
    animal(creature('#c8281c', '#fff0c0', '#3a0c14', '#ffe04a', '#5a1438'), 'flies'),
  ),
  one(
    'asura-of-purgatory',
    602209,
    SIZE,
    dress(['hero', 'hair', 'weapon', 'wear'], {
      ...armour,
      STYLE: 1,
      WEAR: 11,
      WEAPON: 2,
      BULK: '.030',
    }),
    upright({
      ...dressed('#5c86d8', '#5a1420', '#8a2430', '#ffb03c', '#ffc84a', '#ff5a1c', '#2c0c14', '#ffd24a'),
      ...haired('#ff6a1c', '#ffe07a', '#ffcf4a', '#a3202c', '#ffd24a'),
      ...worn('#5c86d8', '#ffc84a', '#ffd24a', '#ffe8c8'),
      ...held(weapon.fire),
    }),
  ),
  one(
    'dragon-of-the-pool-of-blood',
    602210,
    1.5,
    beast(6, { LONG: 1, CLOUDS: 2 }),
    animal(creature('#5a1c3c', '#ffd0c0', '#1c0814', '#ffe04a', '#d8203c')),
  ),
  one(
    'wolf-god-of-the-snow',
    602211,
    SIZE,
    headed(WOLF, { ...habit, WEAPON: 3, CAPE: 1, SHARDS: 1 }),
    upright(
      {
        ...demon('#f4f8ff', '#ffffff', '#7ca8e0', '#5fe0ff', '#8fd8ff', '#f4fdff'),
        ...dressed('#f4f8ff', '#2c4a8c', '#e8f4ff', '#c8e4ff', '#d8e4f4', '#5a9ce0', '#1c2c54', '#5fe0ff'),
        ...arm('#ffffff', '#ffffff', '#d8e4f4', '#2c3c6c', '#7fe8ff', '#5a9ce0'),
        ...regal('#e0ecfc', '#d8e4f4', '#7fdcff', '#2a5a9c'),
      },
      { aside: true },
    ),
  ),
]

/** The holy beasts as their window shows them. The white tiger is among the partners. */
export const holyBeasts: Recipe[] = [
  ...ancients.filter(({ name }) => ['azure-dragon', 'turtle-and-snake'].includes(name)),
  one(
    'vermilion-bird',
    602225,
    1.5,
    beast(4, { TRAIN: 2 }),
    animal(creature('#d8301c', '#ffe6a0', '#6a1014', '#fff07a', '#ffa02a'), 'flies'),
  ),
].map(small => enlarged(small, 1.5))
