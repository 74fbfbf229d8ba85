// The slots for the gear of the holy beasts (圣兽), and the star that opens each beast.
import { beasts, PIECES } from '../cultivation/holyBeasts'
import { rows } from '../rows'

export default rows(
  'ShengShouOpenCfg',
  { key: ['place'] },
  beasts.flatMap(({ name, figure, icon, color, from }, i) =>
    Array.from({ length: PIECES }, (_, n) => ({
      type: i + 1,
      star: from,
      place: i * PIECES + n,
      name,
      resId: figure,
      icon,
      color,
    })),
  ),
)
