// The animals of the hunting grounds beyond the first ten levels. To add one, add its colours, a line with its recipe,
// and its shape in glsl/.
// Columns of `wild`: name, model id, size compared to a player, height in pixels, shader, moves.
import { animalColors } from './bosses'
import { animal, beast, model, upright } from './creatures'
import { BEAST, CRAWLER, FLYER, LIZARD, SNAKE, WALKER } from './kinds'
import type { Move, Recipe } from './recipe'
import { shader } from './studio/Studio'

const colors = {
  boar: animalColors('#9a5c3a', '#fff3d8', '#40242c', '#ffd83a', '#f0a090'),
  snake: animalColors('#2a7a62', '#f6e2a0', '#16302c', '#ffe04a', '#e8402c'),
  bat: animalColors('#6a2436', '#fff0e0', '#2c1020', '#ffe04a', '#d83a4c'),
  lizard: animalColors('#c88a3c', '#f2dca0', '#4a3024', '#ff5a2a', '#8c90a4'),
  beetle: animalColors('#1f6a72', '#efe7d2', '#16202c', '#ff4a3a', '#c8a04a'),
  scorpion: animalColors('#d8862c', '#ffe0a0', '#5a2c1c', '#7cff8a', '#e0342c'),
  worm: animalColors('#a8506c', '#f6cfa0', '#4a1c34', '#ff5a4a', '#d8788a'),
  snowWolf: animalColors('#eef4fc', '#ffffff', '#26304c', '#4fe0ff', '#7fa8e0'),
  snowApe: animalColors('#f2f6fc', '#d8f4ff', '#3a4a78', '#ffb82a', '#5a86c8'),
  crab: animalColors('#e8502c', '#ffe6c0', '#8a2420', '#1c1424', '#ffb05a'),
  jellyfish: animalColors('#6a8cff', '#f0e8ff', '#241c5c', '#fff27a', '#b45cf0'),
  salamander: animalColors('#a8281c', '#ffc46a', '#2c1018', '#fff07a', '#ff8a1e'),
  hound: animalColors('#34303c', '#fff0d8', '#18141c', '#ffd83a', '#ff7a1e'),
  lion: animalColors('#a8b0aa', '#f4f0e0', '#3a4248', '#ffb82a', '#7c8a90'),
  moth: animalColors('#6a5468', '#fff6e0', '#2a1836', '#ff4a3a', '#e0d2b4'),
  cobra: animalColors('#6a3a94', '#f2e8a0', '#241034', '#ff5a4a', '#a8d82c'),
  frostCrow: animalColors('#2c3a68', '#bfe8ff', '#141c3c', '#ffffff', '#5fc8ff'),
  rhino: animalColors('#6a7c9c', '#d8f0ff', '#2a3450', '#ff5a3a', '#7fdcff'),
  boneDog: animalColors('#e8dfc8', '#efe7d2', '#2a2034', '#7cff6a', '#a89878'),
  goldTurtle: animalColors('#f0b02a', '#fff0b0', '#7a4a14', '#ff5a2a', '#fff0a0'),
  boneDragon: animalColors('#c2c8b4', '#f6f4e2', '#1a3430', '#3affc0', '#4fb89a'),
}

/** The shader of an animal: a file in glsl/, and the kind of animal in it. */
const shape = (file: string, KIND = 1) => shader(['shapes', file, 'solid'], { KIND })
/** The recipe of an animal, in a small file. */
const wild = (
  name: string,
  id: number,
  size: number,
  height: number,
  source: string,
  moves: Record<number, Move>,
): Recipe => ({ ...model(name, id, size, height, source, moves), quality: 0.45 })

// How an animal lies when it is dead: the angle by which it has turned, and the height of its middle.
const onBack = (height: number) => [2.9, height] as const
const notTurned = [0, 0] as const

export const beasts: Recipe[] = [
  wild('boar', 601114, 1.1, 76, shape('walkers', WALKER.boar), animal(colors.boar)),
  wild(
    'snake',
    601113,
    1.25,
    72,
    shape('snake', SNAKE.crawling),
    animal(colors.snake, 'crawls', onBack(0.2)),
  ),
  wild('blood-bat', 601109, 1, 92, shape('flyers', FLYER.bat), animal(colors.bat, 'flies', notTurned)),
  wild(
    'rock-lizard',
    601110,
    1,
    52,
    shape('lizard', LIZARD.rocky),
    animal(colors.lizard, 'crawls', onBack(0.36)),
  ),
  wild(
    'tomb-beetle',
    601116,
    0.95,
    48,
    shape('crawlers', CRAWLER.beetle),
    animal(colors.beetle, 'crawls', onBack(0.44)),
  ),
  wild(
    'scorpion',
    601119,
    0.92,
    79,
    shape('crawlers', CRAWLER.scorpion),
    animal(colors.scorpion, 'crawls', [0.5, 0]),
  ),
  wild('sand-worm', 601120, 1.1, 96, shape('worm'), animal(colors.worm, 'crawls', notTurned)),
  wild('snow-wolf', 601122, 1.06, 80, shape('walkers', WALKER.snowWolf), animal(colors.snowWolf)),
  wild(
    'snow-ape',
    601123,
    0.98,
    104,
    shader(['shapes', 'skeleton', 'yeti', 'solid']),
    upright(colors.snowApe),
  ),
  wild(
    'crab',
    601125,
    0.87,
    53,
    shape('crawlers', CRAWLER.crab),
    animal(colors.crab, 'crawls', onBack(0.48)),
  ),
  wild('jellyfish', 601127, 1, 100, shape('jellyfish'), animal(colors.jellyfish, 'flies', notTurned)),
  wild(
    'salamander',
    601130,
    1.05,
    64,
    shape('lizard', LIZARD.burning),
    animal(colors.salamander, 'crawls', onBack(0.36)),
  ),
  wild('fire-hound', 601153, 1.1, 84, shape('walkers', WALKER.hound), animal(colors.hound)),
  wild('stone-lion', 601135, 1.15, 98, shape('walkers', WALKER.lion), animal(colors.lion)),
  wild('face-moth', 601140, 0.96, 89, shape('flyers', FLYER.moth), animal(colors.moth, 'flies', notTurned)),
  wild(
    'swamp-snake',
    601141,
    0.95,
    90,
    shape('snake', SNAKE.coiled),
    animal(colors.cobra, 'crawls', notTurned),
  ),
  wild('frost-crow', 601143, 1.05, 92, beast(BEAST.bird, { FROST: 1 }), animal(colors.frostCrow, 'flies')),
  wild('ice-rhino', 601142, 1.11, 87, shape('walkers', WALKER.rhino), animal(colors.rhino)),
  wild('golden-turtle', 601155, 0.75, 46, beast(BEAST.turtle), animal(colors.goldTurtle)),
  wild('bone-dog', 601145, 1.05, 78, shape('walkers', WALKER.boneDog), animal(colors.boneDog)),
  wild(
    'called-dragon',
    601154,
    1.1,
    112,
    beast(BEAST.serpent, { HORNS: 1, LONG: 1, WINGS: 1, FROST: 1 }),
    animal(colors.boneDragon),
  ),
]
