// The charts that open hidden maps (隐境).
import { EVERY_JOB } from '../../src/config/enums'
import { charts, nameOf } from '../bosses/charts'
import { OPEN_MINUTES } from '../bosses/hiddenMaps'
import { rows } from '../rows'
import { item, POTION } from './ItemCfg'

export default rows(
  'ItemCfg',
  { key: ['itemId'] },
  charts.map((chart, i) =>
    item(chart.id, nameOf(chart), 'treasure-map', {
      quality: 3 + i,
      typeMain: POTION,
      canUse: 1,
      needJob: EVERY_JOB,
      needLv: chart.from,
      showPoint: 1,
      useAttr: ['M_MapInto'],
      useAttrPars: [chart.map],
      desc: `使用后，为你与队友打开隐藏地图“${chart.name}”${OPEN_MINUTES / 60}小时，中途离开可由激战BOSS · 稀有 · 隐境返回。`,
      getWay: `${chart.from}级以上的首领皆有机会掉落。`,
    }),
  ),
)
