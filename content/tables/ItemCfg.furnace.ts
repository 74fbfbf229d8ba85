// The materials that players get by taking things apart in the furnace (分解).
import { IRON, PAGE } from '../forging/furnace'
import { rows } from '../rows'
import { item } from './ItemCfg'
import { usedIn } from './SysOpenCfg'

export default rows('ItemCfg', { key: ['itemId'] }, [
  item(IRON, '精铁', 'gold-bar', {
    quality: 1,
    ...usedIn('so_ronglu'),
    stack: 9999,
    desc: '分解装备所得。熔炉中可炼成各种材料，也用来精炼装备。',
  }),
  item(PAGE, '秘籍残页', 'papers', {
    quality: 2,
    ...usedIn('so_ronglu'),
    stack: 999,
    desc: '分解技能书所得。集齐三页，熔炉中可合成任意一本技能书。',
  }),
])
