import { rows } from '../rows'
import { island, lords, quarries, realm } from '../secretRealms'
import { pkmodes } from './MapCfg'

const foes = new Map([
  [island.map, quarries.flatMap(({ foes }) => foes)],
  [realm.map, lords.map(({ foe }) => foe)],
])

export default rows(
  'MapCfg',
  [island, realm].map(({ map: id, name, places, track: trackPanel }, i) => {
    const [enterX, enterY] = places.enter
    return {
      id,
      name,
      resId: places.res,
      music: places.music,
      pkmodes,
      enterX,
      enterY,
      trackPanel,
      index: 350 + i,
      isSpecial: 1,
      isShared: 1,
      canfly: 0,
      canFlyOut: 0,
      useRandomFu: 1,
      hideActiveBtn: 1,
      // who fights by himself goes from one to the next
      allMapGuaji: 1,
      hangupPoints: foes.get(id)?.map(({ at }) => at) ?? [],
      // those who are called there come by it; the realm is for players of all servers
      ...(id === island.map ? { transferId: `t${id.slice(1)}` } : { iscross: 1 }),
    } as const
  }),
)
