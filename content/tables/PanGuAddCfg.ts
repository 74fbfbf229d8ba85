// The pieces of heaven's emperor (天帝装备), each of which strengthens the piece of Pangu (盘古装备) in the same slot.
import { gearSets, piecesOf } from '../items/sets'
import { rows } from '../rows'

/** The share that a piece adds to the base attributes of Pangu's piece. */
const SHARE = 0.1

const pieces = gearSets.emperor.tiers.flatMap((_, i) => piecesOf(gearSets.emperor, i + 1))

export default rows(
  'PanGuAddCfg',
  { key: (_, i) => pieces[i] ?? '' },
  pieces.map(() => ({ desc: `同部位盘古装备基础属性+${SHARE * 100}%`, magicPars2: SHARE })),
)
