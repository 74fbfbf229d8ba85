// The bonuses when all ten slots of equipment have reached a level of dominion (主宰).
import { ItemIndex } from '../../src/items/things/ItemConst'
import { highestLevel } from '../forging/slots'
import { rows } from '../rows'

const criticalRate = (lv: number): number => lv / 500
const hits = (lv: number): number => lv * 2

export default rows(
  'EquipShenZhuangSuitCfg',
  { key: ['weiDu', 'lv'] },
  Array.from({ length: highestLevel('so_zhuzai') }, (_, i) => {
    const lv = i + 1
    return {
      weiDu: ItemIndex.equip,
      lv,
      tips: `暴击率：+${Math.round(criticalRate(lv) * 1000) / 10}%<br/>命中：+${hits(lv)}`,
      magic: ['baoJiRate', 'mingZhongValue'],
      magicPars: [criticalRate(lv), hits(lv)],
    }
  }),
)
