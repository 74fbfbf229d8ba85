// What a piece gives once it has been handed in to the collection (收藏).
import { collected } from '../items/collection'
import { rows } from '../rows'

const pieces = collected.flatMap(set => set.pieces)

export default rows(
  'CollectAttrCfg',
  { key: (_row, i) => pieces[i]?.id ?? '' },
  pieces.map(({ magic, magicPars }) => ({ magicIds: magic, magicPars })),
)
