// The price of recasting a piece of a constellation (星宿重铸), by slot.
import { CONSTELLATIONS, STARS_FOR_SLOT } from '../items/sets'
import { charms } from '../progression'
import { rows } from '../rows'

export default rows(
  'XingXiuChongZhuCfg',
  { key: ['place'] },
  CONSTELLATIONS.flatMap((_, i) =>
    Array.from(STARS_FOR_SLOT.keys(), slot => ({
      place: i * STARS_FOR_SLOT.length + slot,
      needGold: charms(3 + i),
      // the stones that protect the piece (护星石)
      items: 1 + Math.floor(i / 3),
    })),
  ),
)
