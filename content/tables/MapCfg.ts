// The maps (地图) of the cities, and what other files need for theirs.
import { ATTACK_MODE } from '../../src/config/enums'
import type { MapRow } from '../../src/world/tables'
import { rows } from '../rows'

/** The attack modes that players can choose. */
export const pkmodes = [
  ATTACK_MODE.PEACE,
  ATTACK_MODE.GOODBAD,
  ATTACK_MODE.FAMLIY,
  ATTACK_MODE.ALL,
  ATTACK_MODE.TEAM,
]

/** A landscape of `content/world/places.ts`. */
interface Place {
  res: string
  music: readonly string[]
  enter: readonly [x: number, y: number]
}
/** The id and the name of a map. */
interface Named {
  map: string
  name: string
}
const mapAt = ({ res, music, enter: [enterX, enterY] }: Place, { map, name }: Named) =>
  ({ id: map, name, resId: res, music, pkmodes, enterX, enterY, hideActiveBtn: 1 }) satisfies Partial<MapRow>

/** A map that players reach by its transfer at any time. */
export const openLand = (place: Place, named: Named, more: Partial<MapRow>): MapRow => ({
  ...mapAt(place, named),
  transferId: `t${named.map.slice(1)}`,
  canfly: 1,
  canFlyOut: 1,
  ...more,
})

/** An instance map, which is entered and left by request. Nobody can teleport there. */
export const instance = (place: Place, named: Named, more: Partial<MapRow>): MapRow => ({
  ...mapAt(place, named),
  isSpecial: 1,
  canfly: 0,
  canFlyOut: 0,
  useRandomFu: 1,
  ...more,
})

export default rows('MapCfg', [
  {
    id: 'm1011',
    name: '青石城',
    resId: '1011',
    music: ['city'],
    pkmodes,
    enterX: 60,
    enterY: 66,
    transferId: 't1011',
    canfly: 1,
    canFlyOut: 1,
    nohangup: 1,
    index: 1,
    useHuichengFu: 0,
  },
  {
    id: 'm3011',
    name: '幽冥洞',
    npcId: 'm1021002',
    allMapGuaji: 1,
    resId: '3011',
    music: ['cave', 'selectrole'],
    pkmodes,
    enterX: 30,
    enterY: 54,
    isSpecial: 1,
    canfly: 0,
    canFlyOut: 0,
    useRandomFu: 1,
    isShowExitBtn: 1,
    index: 3,
    hideActiveBtn: 1,
    hangupPoints: [
      [30, 44],
      [18, 34],
      [42, 32],
      [30, 18],
    ],
  },
  {
    id: 'm201',
    name: '九霄城',
    resId: '201',
    music: ['city'],
    pkmodes,
    enterX: 40,
    enterY: 50,
    transferId: 't201',
    iscross: 1,
    canfly: 1,
    canFlyOut: 1,
    nohangup: 1,
    index: 4,
  },
])
