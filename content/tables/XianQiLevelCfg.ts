import type { XianQiLevelRow } from '../../src/forging/artifacts/tables'
import { artifacts, RELICS, STARS } from '../forging/artifacts'
import { materialOf } from '../materials'
import { magics, none, step } from '../progression'
import { rows } from '../rows'

/** All artifacts grow side by side: a star of each, then the next. */
const ALL = STARS * artifacts.length
const turn = (type: number, star: number): number => (star - 1) * artifacts.length + type

export default rows(
  'XianQiLevelCfg',
  { key: ['type', 'star'], references: { items: 'ItemCfg' } },
  artifacts.flatMap(({ gives }, i) =>
    Array.from({ length: STARS + 1 }, (_, star): XianQiLevelRow => {
      const whole = star ? step('so_xianqi', turn(i + 1, star), ALL).gives : none
      const part = (value: number, of: number) => Math.round(value * of * (1 - RELICS))
      const [magic, magicPars] = magics({
        hp: part(whole.hp, gives.hp),
        attack: part(whole.attack, gives.attack),
        armour: part(whole.armour, gives.armour),
      })
      return {
        type: i + 1,
        star,
        magic: star ? magic : [],
        magicPars: star ? magicPars : [],
        ...(star < STARS && {
          // to wake one takes half as long
          items: [
            [
              materialOf('so_xianqi'),
              Math.ceil(step('so_xianqi', turn(i + 1, star + 1), ALL).material / (star ? 1 : 2)),
            ],
          ],
        }),
      }
    }),
  ),
)
