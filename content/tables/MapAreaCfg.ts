import { rows } from '../rows'

const safe = { enterPro: 'areasafe', enterPars: 'e_area_safe' }
const wild = { enterPro: 'areaWord', enterPars: 'e_area_fight' }

export default rows(
  'MapAreaCfg',
  { key: ['mapId', 'areaId'], points: { mapId: 'MapCfg', enterPars: 'ErrorCfg' } },
  [
    { mapId: 'm1011', areaId: 1, ...safe },
    { mapId: 'm1011', areaId: 3, ...wild },
    { mapId: 'm1021', areaId: 1, ...wild },
    { mapId: 'm1021', areaId: 2, ...safe },
  ],
)
