import { rows } from '../rows'
import { dipper, roomAt } from '../sets'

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
