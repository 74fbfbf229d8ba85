import { topOf } from '../forging/slots'
import { rows } from '../rows'

// What it is worth to bring all ten slots to the same level: a better eye.
const share = (lv: number): number => lv / 500
const hits = (lv: number): number => lv * 2

export default rows(
  'EquipShenZhuangSuitCfg',
  { key: ['weiDu', 'lv'] },
  Array.from({ length: topOf('so_zhuzai') }, (_, i) => {
    const lv = i + 1
    return {
      weiDu: 2,
      lv,
      tips: `暴击率：+${Math.round(share(lv) * 1000) / 10}%<br/>命中：+${hits(lv)}`,
      magic: ['baoJiRate', 'mingZhongValue'],
      magicPars: [share(lv), hits(lv)],
    }
  }),
)
