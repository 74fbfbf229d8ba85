// The floors of the trial tower (天关), with the price and the treasure of each.
import { floors, TICKET } from '../bosses/trial'
import { rows } from '../rows'

export default rows(
  'TianGuanCfg',
  {
    key: ['index'],
    references: {
      mapId: 'MapCfg',
      consumeItems: { to: 'ItemCfg', ids: ([ticket]) => [ticket] },
      reward: 'ItemCfg',
    },
  },
  floors.map(({ index, map, tickets, charms, cheaper, treasure, isGrand }) => ({
    index,
    mapId: map,
    consumeItems: [TICKET, tickets] as const,
    consumeGold: charms,
    activityConsumeGold: cheaper,
    reward: [treasure],
    ...(isGrand && { isGrand: 1 as const }),
  })),
)
