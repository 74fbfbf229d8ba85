import { dungeons } from '../dungeons'
import { rows } from '../rows'

/** Who goes there together has peace. */
const PEACE = 0

export default rows(
  'MapCfg',
  dungeons.map(({ map, name, stages, places: { res, music, enter } }, i) => {
    const [enterX, enterY] = enter
    return {
      id: map,
      name,
      resId: res,
      music,
      pkmodes: [PEACE],
      enterX,
      enterY,
      trackPanel: 'KuaFuFuBenTrack',
      isSpecial: 1,
      isByCall: 1,
      canfly: 0,
      canFlyOut: 0,
      useRandomFu: 1,
      hideActiveBtn: 1,
      index: 430 + i,
      allMapGuaji: 1,
      hangupPoints: stages.map(({ at }) => at),
    } as const
  }),
)
