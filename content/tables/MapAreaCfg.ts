import { rows } from '../rows'

export const areaRow = (mapId: string, areaId: number, isWild: boolean) => ({
  mapId,
  areaId,
  enterPro: isWild ? 'areaWord' : 'areasafe',
  enterPars: isWild ? 'e_area_fight' : 'e_area_safe',
})

export default rows(
  'MapAreaCfg',
  { key: ['mapId', 'areaId'], points: { mapId: 'MapCfg', enterPars: 'ErrorCfg' } },
  [
    areaRow('m1011', 1, false),
    areaRow('m1011', 3, true),
    areaRow('m1021', 1, true),
    areaRow('m1021', 2, false),
  ],
)
