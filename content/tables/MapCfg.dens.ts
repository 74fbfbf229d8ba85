import { dens } from '../dens'
import { places } from '../places'
import { rows } from '../rows'
import { pkmodes } from './MapCfg'

export default rows(
  'MapCfg',
  dens.map(({ map, name, picture }, i) => {
    const { res, enter, hunts } = places[picture]
    return {
      ...{ id: map, name, resId: res, pkmodes, enterX: enter[0], enterY: enter[1] },
      ...{ isSpecial: 1, isShared: 1, canfly: 0, canFlyOut: 0, useRandomFu: 1, hideActiveBtn: 1 },
      ...{ trackPanel: 'ShengShouTrack', index: 350 + i },
      hangupPoints: hunts.map(([x, y]) => [x, y] as const),
    } as const
  }),
)
