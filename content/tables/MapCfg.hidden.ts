import { hiddenMaps } from '../hiddenMaps'
import { places } from '../places'
import { rows } from '../rows'
import { pkmodes } from './MapCfg'

export default rows(
  'MapCfg',
  hiddenMaps.map(({ map, name, picture, foes }, i) => {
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
      canfly: 0,
      canFlyOut: 0,
      useRandomFu: 1,
      hideActiveBtn: 1,
      trackPanel: 'ShengShouTrack',
      index: 430 + i,
      // who fights by himself goes from one to the next
      allMapGuaji: 1,
      hangupPoints: foes.map(({ at }) => at),
    } as const
  }),
)
