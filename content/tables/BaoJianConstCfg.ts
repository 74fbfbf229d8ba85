import { materialOf } from '../materials'
import { mirrors } from '../mirrors'
import { params } from '../rows'

export default params('BaoJianConstCfg', {
  /** In cells. */
  bagMaxNums: 40,
  rewards: mirrors.map(({ id }) => id).join(','),
  costItem: materialOf('so_shenmobaojian'),
})
