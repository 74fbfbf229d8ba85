// Things on the maps that players collect (采集): ore, plants, chests. `drops` is what they contain.
import type { CollectRow } from '../../src/world/tables'
import { ITEM } from '../items/ids'
import { rows } from '../rows'

export const thing = (
  mapId: string,
  id: string,
  name: string,
  resId: number,
  time: number,
  drops: NonNullable<CollectRow['drops']>,
  mainType = 900,
): CollectRow => ({
  id,
  name,
  resId,
  mainType,
  subType: 0,
  mapId,
  chantTime: [String(time), String(time)],
  drops,
})

/** The `mainType` of things that are picked up by walking over them. */
export const TOUCHED = 995

export default rows('CollectCfg', { references: { mapId: 'MapCfg', drops: ['ItemCfg', 'EquipCfg'] } }, [
  thing('m1021', '902102', '铁矿', 604115, 3000, [[ITEM.ore, 100, 2]]),
  thing('m1021', '902104', '灵珠', 604119, 0, [[ITEM.spiritPearl, 100, 1]], TOUCHED),
])
