import { dipper, roomAt } from '../items/sets'
import { charms } from '../progression'
import { rows } from '../rows'

/** Later constellations cost more. */
export default rows(
  'XingXiuChongZhuCfg',
  { key: ['place'] },
  dipper.flatMap((_, i) =>
    roomAt.map((_, slot) => ({
      place: i * roomAt.length + slot,
      needGold: charms(3 + i),
      items: 1 + Math.floor(i / 3),
    })),
  ),
)
