import { ATTACK_MODE } from '../../src/config/enums'
import { rows } from '../rows'
import { sixPaths, wars } from '../wars'

export default rows(
  'MapCfg',
  wars.map(
    ({ map, name, res, enter: [enterX, enterY], middle: [x, y], track, isCross }, i) =>
      ({
        id: map,
        name,
        resId: res,
        music: ['war'],
        // who is whose enemy follows from the sides
        pkmodes: [ATTACK_MODE.ALL],
        enterX,
        enterY,
        isSpecial: 1,
        isShared: 1,
        isContest: 1,
        ...(isCross && { iscross: 1 }),
        ...(map === sixPaths.map && { hasFloors: 1 }),
        isArena: 1,
        canfly: 0,
        canFlyOut: 0,
        useRandomFu: 1,
        hideActiveBtn: 1,
        trackPanel: track,
        index: 470 + i,
        hangupPoints: [[x, y]],
      }) as const,
  ),
)
