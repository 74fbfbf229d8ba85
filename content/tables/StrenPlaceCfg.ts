// The attributes that strengthening (强化) gives each slot of equipment.
import { attributesOfSlot, slotsOf } from '../forging/slots'
import { rows } from '../rows'

export default rows(
  'StrenPlaceCfg',
  slotsOf('so_qianghua').map(slot => ({
    id: slot,
    attributeId: attributesOfSlot('so_qianghua', slot, 1)[0],
  })),
)
