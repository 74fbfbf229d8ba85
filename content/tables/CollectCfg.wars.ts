// The flags, boons and statues on the maps of the wars (霸业大厅).
import type { CollectRow } from '../../src/world/tables'
import {
  boons,
  camps,
  flags,
  flagWar,
  idol,
  lands,
  realmSiege,
  sixPaths,
  territory,
  throne,
} from '../pvp/wars'
import { rows } from '../rows'
import { collectable } from './CollectCfg'

/** The `subType` of flags. */
const FLAG = 99201
// figures; a flag is white for its owners and red for others
const GRASS = 604101
const WHITE = 604105
const RED = 604106
const STATUE = 604107
const THRONE = 604117
const ENEMY_THRONE = 604118

const flag = (
  map: string,
  { id, name, at }: { id: string; name: string; at: readonly [number, number] },
): CollectRow => ({
  // a time, even if it is 0, keeps players from picking the flag up by walking over it
  ...collectable({ on: map, id, name, resId: WHITE, time: 0 }),
  subType: FLAG,
  resId2: RED,
  mapPoints: [[...at]],
})

export default rows('CollectCfg', { references: { mapId: 'MapCfg' } }, [
  // flags aren't collected: they fall to the side that stands in their circle long enough
  ...flags.map(post => flag(flagWar.map, post)),
  ...lands.map(post => flag(territory.map, post)),
  ...camps.map(post => flag(realmSiege.map, post)),
  { ...flag(realmSiege.map, throne), resId: THRONE, resId2: ENEMY_THRONE },
  ...boons.map(({ id, name }) => collectable({ on: sixPaths.map, id, name, resId: GRASS })),
  {
    ...collectable({ on: sixPaths.map, id: idol.id, name: idol.name, resId: STATUE, time: 3_000 }),
    mapPoints: [[...idol.at]],
  },
])
