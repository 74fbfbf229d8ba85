import { dens } from '../dens'
import { places } from '../places'
import { rows } from '../rows'
import { pkmodes } from './MapCfg'

export default rows(
  'MapCfg',
  dens.map(({ map, name, picture, holders, isCross }, i) => {
    const { res, music, enter } = places[picture]
    return {
      id: map,
      name,
      resId: res,
      music,
      pkmodes,
      enterX: enter[0],
      enterY: enter[1],
      isSpecial: 1,
      isShared: 1,
      canfly: 0,
      canFlyOut: 0,
      useRandomFu: 1,
      hideActiveBtn: 1,
      ...(isCross && { iscross: 1 }),
      trackPanel: 'ShengShouTrack',
      index: 370 + i,
      // who fights by himself goes from one to the next
      allMapGuaji: 1,
      hangupPoints: holders.map(({ at }) => at),
    } as const
  }),
)
