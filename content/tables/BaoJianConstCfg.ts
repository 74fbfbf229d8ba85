import { mirrors } from '../cultivation/mirrors'
import { materialOf } from '../materials'
import { params } from '../rows'

export default params('BaoJianConstCfg', {
  /** In cells. */
  bagMaxNums: 40,
  rewards: mirrors.map(({ id }) => id).join(','),
  costItem: materialOf('so_shenmobaojian'),
})
