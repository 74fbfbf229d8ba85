// Rooms that open for an hour, each with somebody who sits on a heap of gems.

import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import type { Drop } from '../../src/world/tables'
import { gemId, gemKinds, gemLevels } from '../forging/gems'
import type { ElementId, MoveId } from '../grounds/moves'
import { coins } from '../progression'
import { systems } from '../systems'
import { places } from '../world/places'
import { gems, tierAt } from './gemTower'

export const gemRooms = {
  id: 'hd_gembackroom',
  name: '宝石密室',
  opens: systems.so_baoshi.opens,
  hours: ['12:30-13:30', '21:00-22:00'],
  place: places.palace,
  /** How the finder's requests name them. */
  tabType: 4,
  subType: 1,
  /** Minutes until a fallen one is back. */
  back: 10,
}

interface Keeper {
  id: string
  group: number
  name: string
  figure: number
  level: number
  way: [ElementId, ...MoveId[]]
  maps: { map: string; name: string }[]
}
const keepers: [level: number, name: string, figure: number, way: Keeper['way']][] = [
  [35, '贪玉牛魔', 602212, ['earth', 'charge', 'burst']],
  [71, '啖玉蝎后', 602213, ['poison', 'pools', 'hunt']],
  [110, '枕玉妖狐', 602214, ['fire', 'halo', 'hunt']],
  [150, '噬玉蛇王', 602215, ['poison', 'sweep', 'rain']],
  [190, '藏玉冰凰', 602216, ['ice', 'star', 'pulse']],
  [220, '镇玉古帝', 602217, ['ghost', 'star', 'rain']],
]
/** Each has two rooms, so that there is a place for more who come. */
export const roomKeepers: readonly Keeper[] = keepers.map(([level, name, figure, way], i) => ({
  id: `198${i + 1}01`,
  group: 401 + i,
  name,
  figure,
  level,
  way,
  maps: ['甲', '乙'].map((sign, room) => ({
    map: `m${1981 + i * 2 + room}`,
    name: `${level}级密室·${sign}`,
  })),
}))
export const rooms = roomKeepers.flatMap(keeper => keeper.maps.map(room => ({ ...room, keeper })))

export const ofKeeper = (level: number): Drop[] => [
  ...(tierAt(level) + 1 < gemLevels.length
    ? gemKinds.slice(0, 3).map(({ type }): Drop => [gemId(type, tierAt(level) + 2), 12])
    : []),
  ...gems(level, 8),
  [FAKE_ITEM.MONEY_BIND, 100, coins(4, level)],
]
