// What each immortal artifact (仙器) gives with each star, and the price of the next one.
import type { XianQiLevelRow } from '../../src/forging/artifacts/tables'
import { artifacts, RELIC_SHARE, STARS } from '../forging/artifacts'
import { materialOf } from '../materials'
import { noStrength, step, toAttributes } from '../progression'
import { rows } from '../rows'

/** The number of steps in the plan. Players raise all artifacts together: the first star of each, then the second. */
const ALL_STEPS = STARS * artifacts.length
/** The step of the plan for a star of an artifact. */
const stepOf = (type: number, star: number): number => (star - 1) * artifacts.length + type

export default rows(
  'XianQiLevelCfg',
  { key: ['type', 'star'], references: { items: 'ItemCfg' } },
  artifacts.flatMap(({ shares }, i) =>
    Array.from({ length: STARS + 1 }, (_, star): XianQiLevelRow => {
      const whole = star ? step('so_xianqi', stepOf(i + 1, star), ALL_STEPS).gives : noStrength
      const part = (value: number, of: number) => Math.round(value * of * (1 - RELIC_SHARE))
      const [magic, magicPars] = toAttributes({
        hp: part(whole.hp, shares.hp),
        attack: part(whole.attack, shares.attack),
        armour: part(whole.armour, shares.armour),
      })
      return {
        type: i + 1,
        star,
        magic: star ? magic : [],
        magicPars: star ? magicPars : [],
        ...(star < STARS && {
          // the first star costs half as much
          items: [
            [
              materialOf('so_xianqi'),
              Math.ceil(step('so_xianqi', stepOf(i + 1, star + 1), ALL_STEPS).material / (star ? 1 : 2)),
            ],
          ],
        }),
      }
    }),
  ),
)
