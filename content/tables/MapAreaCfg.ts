// The hints when a player enters an area of a map: whether it is safe (安全区).
import { rows } from '../rows'

/** An area of a map, by its number in the map's plan (`content/maps/`); `isWild` if it isn't safe. */
export const areaRow = (mapId: string, areaId: number, { isWild = false } = {}) => ({
  mapId,
  areaId,
  enterPro: isWild ? 'areaWord' : 'areasafe',
  enterPars: isWild ? 'e_area_fight' : 'e_area_safe',
})

export default rows(
  'MapAreaCfg',
  { key: ['mapId', 'areaId'], references: { mapId: 'MapCfg', enterPars: 'ErrorCfg' } },
  [areaRow('m1011', 1), areaRow('m1011', 3, { isWild: true })],
)
