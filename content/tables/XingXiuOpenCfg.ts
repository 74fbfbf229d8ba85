// The slots of the constellations (星宿), with the stars that open each.
import type { Row } from '../../src/config/tables'
import { CONSTELLATIONS, STARS_FOR_SLOT } from '../items/sets'
import { rows } from '../rows'

export default rows(
  'XingXiuOpenCfg',
  { key: ['place'] },
  CONSTELLATIONS.flatMap((_, i) =>
    STARS_FOR_SLOT.map(
      (lv, slot): Row<'XingXiuOpenCfg'> => ({
        type: i + 1,
        place: i * STARS_FOR_SLOT.length + slot,
        lv,
        ...(i && { lasttype: i }),
      }),
    ),
  ),
)
