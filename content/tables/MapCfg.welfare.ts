import { rows } from '../rows'
import { ENTER, squares } from '../welfare'
import { pkmodes } from './MapCfg'

export default rows(
  'MapCfg',
  squares.map(({ map, name, place: { res, boss } }, i) => ({
    ...{ id: map, name, resId: res, pkmodes, enterX: ENTER[0], enterY: ENTER[1] },
    ...{ isSpecial: 1, isShared: 1, canfly: 0, canFlyOut: 0, useRandomFu: 1, hideActiveBtn: 1 },
    ...{ trackPanel: 'FuLiBossTrack', hangupPoints: [boss], index: 350 + i },
  })),
)
