// The parameters of the treasury of mirrors (神魔宝鉴).
import { mirrors } from '../cultivation/mirrors'
import { materialOf } from '../materials'
import { params } from '../rows'

export default params('BaoJianConstCfg', {
  /** The cells of the treasury's bag. */
  bagMaxNums: 40,
  /** The items that the page of the treasury shows as possible finds. */
  rewards: mirrors.map(({ id }) => id).join(','),
  /** The price of an exploration. */
  costItem: materialOf('so_shenmobaojian'),
})
