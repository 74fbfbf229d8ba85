import { rows } from '../rows'
import { giftsOf, slotsOf } from '../slots'

export default rows(
  'StrenPlaceCfg',
  slotsOf('so_qianghua').map(slot => ({ id: slot, attributeId: giftsOf('so_qianghua', slot, 1)[0] })),
)
