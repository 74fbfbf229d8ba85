import { rows } from '../rows'
import { squares } from '../welfare'
import { pkmodes } from './MapCfg'

export default rows(
  'MapCfg',
  squares.map(({ map, name, place: { res, enter, boss } }, i) => ({
    ...{ id: map, name, resId: res, pkmodes, enterX: enter[0], enterY: enter[1] },
    ...{ isSpecial: 1, isShared: 1, canfly: 0, canFlyOut: 0, useRandomFu: 1, hideActiveBtn: 1 },
    ...{ trackPanel: 'FuLiBossTrack', hangupPoints: [boss], index: 350 + i },
  })),
)
