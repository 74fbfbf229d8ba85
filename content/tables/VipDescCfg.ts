// The texts about the rights in `VipCfg` (特权说明).
import type { VipDescRow } from '../../src/shop/vip/tables'
import { rows } from '../rows'

const lines: [key: string, value: string][] = [
  ['vip', '立即晋升VIPp{0}'],
  ['Storage', '随身仓库，随处存取'],
  ['AutoUseExp', '自动使用经验与元宝道具'],
  ['Petshiquaoe', '灵宠疾行，成批拾取掉落'],
  ['bowl', '聚宝盆每日可聚p{0}灵符'],
  ['moreExp', '击败妖物的经验+p{0}%'],
  ['moreCoins', '拾取的元宝+p{0}%'],
  ['moreLives', '轮回丹的掉落+p{0}%'],
  ['wage', '每日俸禄+p{0}%'],
  ['hangUpHours', '云挂机每日多领p{0}小时'],
  ['hangUpGain', '云挂机收获+p{0}%'],
  ['donations', '装备捐献每日+p{0}次'],
  ['decomposeAdd', '分解斗笠与护盾，所得×p{0}'],
  ['hp', '生命上限+p{0}'],
  ['attack', '攻击+p{0}'],
  ['armour', '物防与魔防+p{0}'],
  ['hunHuanMapDesc', '魂境狩猎：p{0}'],
  ['ringCoins', '魂环之力：拾取的元宝+p{0}%'],
  ['ringHp', '魂环之力：生命上限+p{0}'],
  ['ringAttack', '魂环之力：攻击+p{0}'],
  ['ringArmour', '魂环之力：物防与魔防+p{0}'],
]

export default rows(
  'VipDescCfg',
  { key: ['key'] },
  lines.map(
    ([key, value], index): VipDescRow => ({ key, value, index, ...(value.includes('p{') && { showNew: 1 }) }),
  ),
)
