// Bosses that guard treasure and look like it: the lords of the gem rooms, and others who are rich.
// Columns of `lord`: name, model id, size compared to a player, shader, moves.

import { animalColors, bodyColors, demonColors, hairColors } from './bosses'
import { animal, beast, upright, walker } from './creatures'
import { costumeColors, figureShader, weaponColors } from './folk'
import { armour, BEAST, FIEND, HAIR, HELD, MONSTER_HEAD, TAIL, WALKER, WORN } from './kinds'
import { lord, regaliaColors, SIZE, withSmallFiles } from './lords'
import { paints } from './palettes'
import type { Recipe } from './recipe'
import { named } from './studio/Studio'

/** The same boss on a higher canvas, since wide wings reach below the feet when it falls. */
const withRoomBelow = (recipe: Recipe): Recipe => ({
  ...recipe,
  canvas: { ...recipe.canvas, height: recipe.canvas.height + 48 },
})

export const hoarders: Recipe[] = [
  lord(
    'bull-that-craves-jade',
    602212,
    1.5,
    walker(WALKER.bull, { SHARDS: 1 }),
    animal(animalColors('#6a2438', '#f0e0c8', '#200c18', '#ffe04a', '#3fe8a0')),
  ),
  lord(
    'scorpion-that-eats-jade',
    602213,
    1.5,
    beast(BEAST.spider, { STING: 1, SHARDS: 1 }),
    animal(animalColors('#4a2c7c', '#d8b8f0', '#24143c', '#ffe04a', '#e87aff'), 'crawls'),
  ),
  lord(
    'fox-that-sleeps-on-jade',
    602214,
    1.5,
    beast(BEAST.fox, { TAILS: 5, SHARDS: 1 }),
    animal(animalColors('#f0fff4', '#ffffff', '#1c5a50', '#ff8a4a', '#3fd8a0')),
  ),
  lord(
    'snake-that-swallows-jade',
    602215,
    1.5,
    beast(BEAST.serpent, { SHARDS: 1 }),
    animal(animalColors('#1c4a4c', '#d8f0c0', '#0c2024', '#ffd23a', '#5fff9c')),
  ),
  lord(
    'phoenix-that-hides-jade',
    602216,
    1.5,
    beast(BEAST.bird, { FROST: 1, TRAIN: TAIL.luan, SHARDS: 1 }),
    animal(animalColors('#a8dcf8', '#ffffff', '#2a5a9c', '#3a6ae0', '#46c8e0'), 'flies'),
  ),
  lord(
    'emperor-on-a-horse-of-jade',
    602217,
    1.5,
    figureShader(['hero', 'hair', 'weapon', 'regalia', 'steed'], {
      ...armour,
      STYLE: HAIR.topknot,
      BEARD: '.18',
      LEGLESS: 1,
      WEAPON: HELD.sword,
      BOARD: 1,
    }),
    upright({
      ...bodyColors('#f4e4d0', '#2f7c60', '#e0f0d8', '#ffe08a', '#ffd75a', '#c8303a', '#1c4a3c', '#3fe08a'),
      ...hairColors('#f0f4ec', '#ffffff', '#ffd75a', '#2f7c60', '#3fe08a'),
      ...weaponColors('#a8f0d0', '#ffffff', '#ffd75a', '#1c4a3c', '#3fe08a', '#c8303a'),
      ...regaliaColors('#2f7c60', '#ffd75a', '#8ff0c0', '#1c3a34'),
      ...paints({ Coat: '#b8e8d0', Mane: '#3fd89c', Bard: '#3c8c74', Rein: '#ffd75a' }),
    }),
  ),
  withRoomBelow(
    lord(
      'general-of-burning-jade',
      602218,
      SIZE,
      figureShader(['hero', 'weapon', 'winged', 'fiend'], {
        ...armour,
        KIND: FIEND.imp,
        ...MONSTER_HEAD,
        SPAN: '1.05',
        REACH: '1.0',
        WEAPON: HELD.halberd,
        BULK: '.030',
      }),
      upright(
        {
          ...demonColors('#c83a24', '#ffc08a', '#2a0c10', '#ffe84a', '#ff7a2a', '#fff0c8'),
          ...bodyColors(
            '#c83a24',
            '#2c1420',
            '#5a1c24',
            '#ffb03c',
            '#ffc84a',
            '#ff5a1c',
            '#1c0c14',
            '#ff8a2a',
          ),
          ...weaponColors('#ff8a5a', '#fff0c0', '#ffc84a', '#3a1018', '#ff5a1c', '#ff7a2a'),
          ...named('winged', paints({ Near: '#8c1c20', Mid: '#3a0c18', Tip: '#d8401c', Edge: '#ffb03c' })),
        },
        { aside: true },
      ),
    ),
  ),
  lord(
    'bull-that-scatters-gold',
    602222,
    1.5,
    walker(WALKER.bull, { RICHES: 1 }),
    animal(animalColors('#c8281c', '#fff4d0', '#5a1418', '#ffe88a', '#ffcf3a')),
  ),
  lord(
    'king-of-the-golden-turtles',
    602219,
    1.6,
    beast(BEAST.turtle, { RICHES: 1 }),
    animal(animalColors('#f0a81c', '#fff0b8', '#7c3a10', '#ffe88a', '#ff6a2a')),
  ),
  lord(
    'phoenix-that-heaven-gave',
    602220,
    1.5,
    beast(BEAST.bird, { TRAIN: TAIL.luan, RICHES: 1 }),
    animal(animalColors('#f8b42c', '#fff8d8', '#a32418', '#c82418', '#ff6a2a'), 'flies'),
  ),
  lord(
    'ghost-of-the-first-age',
    602221,
    SIZE,
    figureShader(['hero', 'weapon', 'fiend', 'wear', 'regalia'], {
      ...armour,
      KIND: FIEND.bones,
      ...MONSTER_HEAD,
      BARE: 1,
      FIRE: 1,
      WEAR: WORN.moreArms,
      WEAPON: HELD.ballAndChain,
      BULK: '.034',
    }),
    upright({
      ...demonColors('#d8dcd0', '#eef0e0', '#14181c', '#5fffd0', '#2f8c7c', '#3a4a54'),
      ...bodyColors('#c0ccc0', '#1c3c44', '#3c5a5c', '#8fe0c8', '#a8b08a', '#5a2c7c', '#10202a', '#5fffd0'),
      ...costumeColors('#d8dcc8', '#b8a860', '#5fffd0', '#8fd8c8'),
      ...regaliaColors('#1c3c44', '#a8b08a', '#3fffc0', '#d8d4bc'),
      ...weaponColors('#6a8088', '#d8fff0', '#a8b08a', '#2c3c44', '#5fffd0', '#2f8c7c'),
    }),
  ),
].map(withSmallFiles)
