import { dipper, roomAt } from '../items/sets'
import { rows } from '../rows'

export default rows(
  'XingXiuOpenCfg',
  { key: ['place'] },
  dipper.flatMap((_, i) =>
    roomAt.map((lv, slot) => ({
      type: i + 1,
      place: i * roomAt.length + slot,
      lv,
      ...(i && { lasttype: i }),
    })),
  ),
)
