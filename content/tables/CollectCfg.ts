import type { CollectRow } from '../../src/world/tables'
import { rows } from '../rows'

const thing = (
  id: number,
  name: string,
  resId: number,
  time: number,
  drops: NonNullable<CollectRow['drops']>,
  mainType = 900,
): CollectRow => ({
  id: String(id),
  name,
  resId,
  mainType,
  subType: 0,
  mapId: 'm1021',
  chantTime: [String(time), String(time)],
  drops,
})

/** Picked up by whoever walks over it. */
const TOUCHED = 995

export default rows('CollectCfg', { points: { mapId: 'MapCfg', drops: ['ItemCfg', 'EquipCfg'] } }, [
  thing(902101, '灵草', 604101, 2000, [
    ['250101', 100, 1],
    ['290001', 50, 1],
  ]),
  thing(902102, '玄铁矿', 604102, 3000, [['250201', 100, 2]]),
  thing(902103, '宝箱', 604103, 3000, [
    ['280101', 100, 200],
    ['290302', 50, 1],
    ['250203', 30, 1],
  ]),
  thing(902104, '落灵', 604101, 0, [['250203', 100, 1]], TOUCHED),
])
