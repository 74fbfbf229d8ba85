// The gem rooms (宝石密室): maps that are open for an hour, each with one boss who drops gems.

import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import type { Drop } from '../../src/world/tables'
import type { ElementId, MoveId } from '../grounds/moves'
import { coins } from '../progression'
import { systems } from '../systems'
import { places } from '../world/places'
import { betterGems, gems } from './gemTower'

export const gemRooms = {
  id: 'hd_gembackroom',
  name: '宝石密室',
  opens: systems.so_baoshi.opens,
  hours: ['12:30-13:30', '21:00-22:00'],
  place: places.palace,
  /** Their category and sub-category in the requests of the boss finder. */
  tabType: 4,
  subType: 1,
  /** Minutes until a fallen keeper respawns. */
  back: 10,
}

/** The boss of a room. */
interface Keeper {
  id: string
  /** Its id in `BossgroupCfg`. */
  group: number
  name: string
  figure: number
  level: number
  /** The element of its attacks, and its moves. */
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
/** The keepers, each with two rooms, so that more players find a free one. */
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
/** The maps of all rooms, each with its keeper. */
export const rooms = roomKeepers.flatMap(keeper => keeper.maps.map(room => ({ ...room, keeper })))

/** The drops of a keeper. */
export const keeperDrops = (level: number): Drop[] => [
  ...betterGems(level, 12),
  ...gems(level, 8),
  [FAKE_ITEM.MONEY_BIND, 100, coins(4, level)],
]
