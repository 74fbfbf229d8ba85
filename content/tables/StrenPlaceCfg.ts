import { giftsOf, slotsOf } from '../forging/slots'
import { rows } from '../rows'

export default rows(
  'StrenPlaceCfg',
  slotsOf('so_qianghua').map(slot => ({ id: slot, attributeId: giftsOf('so_qianghua', slot, 1)[0] })),
)
