import { lifts } from '../lifts'
import { rows } from '../rows'
import { systems } from '../systems'
import { item } from './ItemCfg'

export default rows(
  'ItemCfg',
  { key: ['itemId'] },
  lifts.map(({ id, title, icon, use, from, to, system, name }) =>
    item(id, title, icon, {
      quality: 5,
      canUse: 1,
      needJob: 3,
      needLv: systems[system].opens,
      useAttr: [use],
      useAttrPars: [from, to],
      desc: `${name}已有${from}${system === 'so_chuansong' ? '阶' : '星'}者，使用后直升至${/^\d+阶(\d+星)?/.exec(title)?.[0] ?? ''}。`,
    }),
  ),
)
