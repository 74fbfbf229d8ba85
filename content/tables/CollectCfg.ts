// Things on the maps that players collect (采集): ore, plants, chests. `drops` is what they contain.
import type { CollectRow } from '../../src/world/tables'
import { ITEM } from '../items/ids'
import { rows } from '../rows'

interface Collectable extends Pick<CollectRow, 'id' | 'name' | 'resId' | 'drops'> {
  /** The map. */
  on: string
  /** Ms that collecting takes. Without a value, players pick the thing up by walking over it. */
  time?: number
}

/** The figure of a chest. */
export const CHEST = 604103

// the `mainType` of things that take time, and of those that don't
const COLLECTED = 900
const TOUCHED = 995

export const collectable = ({ on, id, name, resId, time, drops = [] }: Collectable): CollectRow => ({
  id,
  name,
  resId,
  mainType: time === undefined ? TOUCHED : COLLECTED,
  subType: 0,
  mapId: on,
  chantTime: [String(time ?? 0), String(time ?? 0)],
  drops,
})

export default rows('CollectCfg', { references: { mapId: 'MapCfg', drops: ['ItemCfg', 'EquipCfg'] } }, [
  collectable({
    on: 'm1021',
    id: '902102',
    name: '铁矿',
    resId: 604115,
    time: 3_000,
    drops: [[ITEM.ore, 100, 2]],
  }),
  collectable({
    on: 'm1021',
    id: '902104',
    name: '灵珠',
    resId: 604119,
    drops: [[ITEM.spiritPearl, 100, 1]],
  }),
])
