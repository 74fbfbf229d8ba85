import { rows } from '../rows'
import { island, realm } from '../secretRealms'
import { pkmodes } from './MapCfg'

export default rows(
  'MapCfg',
  [island, realm].map(({ map: id, name, places, track: trackPanel }, i) => {
    const [enterX, enterY] = places.enter
    return {
      ...{ id, name, resId: places.res, pkmodes, enterX, enterY, trackPanel, index: 350 + i },
      ...{ isSpecial: 1, isShared: 1, canfly: 0, canFlyOut: 0, useRandomFu: 1, hideActiveBtn: 1 },
      hangupPoints: places.hunts.map(([x, y]) => [x, y] as const),
      // those who are called there come by it; the realm is for players of all servers
      ...(id === island.map ? { transferId: `t${id.slice(1)}` } : { iscross: 1 }),
    } as const
  }),
)
