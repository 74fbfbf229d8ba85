import type { VipDescRow } from '../../src/shop/vip/tables'
import { rows } from '../rows'

const lines: [key: string, value: string][] = [
  ['vip', '立即晋升VIP{0}'],
  ['Storage', '随身仓库，随处存取物品'],
  ['AutoUseExp', '自动使用经验与元宝道具'],
  ['Petshiquaoe', '灵宠疾行，一次拾取多件掉落'],
  ['moreExp', '击败妖物的经验+{0}%'],
  ['hangUpHours', '云挂机每日多领{0}小时'],
  ['hangUpGain', '云挂机收获+{0}%'],
  ['donations', '装备捐献每日+{0}次'],
  ['hp', '生命上限+{0}'],
  ['attack', '攻击+{0}'],
  ['armour', '物防与魔防+{0}'],
]

export default rows(
  'VipDescCfg',
  { key: ['key'] },
  lines.map(
    ([key, value], index): VipDescRow => ({ key, value, index, ...(value.includes('{') && { showNew: 1 }) }),
  ),
)
