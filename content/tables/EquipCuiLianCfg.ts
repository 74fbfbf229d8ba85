import type { TemperingRow } from '../../src/forging/tables'
import { giftsOf, priceOf, slotsOf, topOf } from '../forging/slots'
import { materialOf } from '../materials'
import { HIGHEST } from '../progression'
import { rows } from '../rows'
import { systems } from '../systems'

const ID = 'so_cuilian'
const HAT_AND_SHIELD = 12
const TOP = topOf(ID)
const { opens } = systems[ID]

/** What a step costs for hat and shield, and how little of it for blade, dragon and seal. */
const shares = [1, 1, 0.16, 0.12, 0.12]

/** The part of the way by which one may be ahead. */
const AHEAD = 0.2
const levelFor = (step: number): number =>
  Math.max(opens, Math.round(opens + (HIGHEST - opens) * (step / TOP - AHEAD)))

export default rows(
  'EquipCuiLianCfg',
  { key: ['weiDu', 'part', 'id'], references: { cumd: 'ItemCfg' } },
  slotsOf(ID).flatMap(part =>
    Array.from({ length: TOP + 1 }, (_, id): TemperingRow => {
      const [magic, magicPars] = giftsOf(ID, part, id)
      const { coins, pieces } = priceOf(ID, id + 1, shares[part])
      return {
        weiDu: HAT_AND_SHIELD,
        part,
        id,
        magic,
        magicPars,
        ...(id < TOP && {
          cumd: [materialOf(ID)],
          cumCount: [pieces],
          needMoney: coins,
          needLevel: levelFor(id),
        }),
      }
    }),
  ),
)
