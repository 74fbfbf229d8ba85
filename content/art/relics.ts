// The treasures (法宝) that float beside players. The game places them a little above the head, and they hang down to the
// shoulders.
import { ActionType } from '../../src/world/figures/CritterConst'
import { view } from './heroes'
import { RELIC } from './kinds'
import { relic as colors } from './palettes'
import type { Recipe } from './recipe'
import { axes } from './skeleton'
import { shader } from './studio/Studio'

/** Pixels for each unit of the shapes. */
const SCALE = 78

/** The columns: name, id, shape, colours. */
const relic = (name: string, id: number, kind: number, paints: keyof typeof colors): Recipe => ({
  name,
  id: String(id),
  layer: 'effect',
  height: 0,
  canvas: {
    shader: shader(['shapes', 'relic', 'solid'], { KIND: kind }),
    width: 110,
    height: 120,
    feet: [55, 18],
    scale: SCALE,
    fine: 2,
    ink: 1,
    halo: 7,
  },
  moves: {
    [ActionType.Stand]: {
      frames: 10,
      loop: true,
      at: t => ({
        ...colors[paints],
        uWave: t,
        uTilt: view.tilt,
        uRoot: axes([0, 0, 0]).flat(),
        uRootAt: [0, -0.6, 0],
      }),
    },
  },
  turns: false,
  frameTime: 110,
})

export const relics: Recipe[] = [
  relic('bell', 46101, RELIC.bell, 'iron'),
  relic('lotus-lamp', 46102, RELIC.lamp, 'lotus'),
  relic('gourd', 46103, RELIC.gourd, 'gourd'),
  relic('mirror', 46104, RELIC.mirror, 'cloud'),
  relic('sea-pearl', 46105, RELIC.pearl, 'sea'),
  relic('yin-yang-seal', 46106, RELIC.seal, 'seal'),
  relic('pagoda', 46107, RELIC.pagoda, 'glaze'),
  relic('cauldron', 46108, RELIC.cauldron, 'bronze'),
  relic('golden-toad', 46151, RELIC.toad, 'toad'),
  relic('sword-case', 46152, RELIC.swordCase, 'lacquer'),
]
