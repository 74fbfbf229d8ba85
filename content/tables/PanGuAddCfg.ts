import { gearSets, piecesOf } from '../items/sets'
import { rows } from '../rows'

/** The share by which each piece of heaven's emperor raises what the one of Pangu in the same place has by itself. */
const SHARE = 0.1

const pieces = gearSets.emperor.tiers.flatMap((_, i) => piecesOf(gearSets.emperor, i + 1))

export default rows(
  'PanGuAddCfg',
  { key: (_, i) => pieces[i] ?? '' },
  pieces.map(() => ({ desc: `同部位盘古装备基础属性+${SHARE * 100}%`, magicPars2: SHARE })),
)
