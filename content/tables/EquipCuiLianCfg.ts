// What hat and shield (斗笠, 护盾) and their like give at each level of tempering (淬炼), and what the next level costs.
import type { TemperingRow } from '../../src/forging/tables'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { attributesOfSlot, highestLevel, priceOf, slotsOf } from '../forging/slots'
import { materialOf } from '../materials'
import { HIGHEST_LEVEL } from '../progression'
import { rows } from '../rows'
import { systems } from '../systems'

const ID = 'so_cuilian'
const TOP = highestLevel(ID)
const { opens } = systems[ID]

/**
 * The price of a step for each slot, as a share of the usual one: hat, shield, blade, dragon soul, seal. The last three
 * give less, and cost less in proportion.
 */
const shares = [1, 1, 0.16, 0.12, 0.12]

/** How far a player may be ahead of the plan, as a share of all steps. */
const AHEAD = 0.2
const levelFor = (step: number): number =>
  Math.max(opens, Math.round(opens + (HIGHEST_LEVEL - opens) * (step / TOP - AHEAD)))

export default rows(
  'EquipCuiLianCfg',
  { key: ['weiDu', 'part', 'id'], references: { cumd: 'ItemCfg' } },
  slotsOf(ID).flatMap(part =>
    Array.from({ length: TOP + 1 }, (_, id): TemperingRow => {
      const [magic, magicPars] = attributesOfSlot(ID, part, id)
      const { coins, pieces } = priceOf(ID, id + 1, shares[part])
      return {
        weiDu: ItemIndex.doulihudun,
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
