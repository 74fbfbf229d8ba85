import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { rows } from '../rows'
import { halls } from '../skyTower'
import { pkmodes } from './MapCfg'

export default rows(
  'MapCfg',
  halls.map(
    ({ map, ground, enter: [enterX, enterY], post }, i) =>
      ({
        id: map,
        name: `通天塔·${ground.name}`,
        resId: ground.places.res,
        music: ground.places.music,
        pkmodes,
        enterX,
        enterY,
        isSpecial: 1,
        isByCall: 1,
        canfly: 0,
        canFlyOut: 0,
        useRandomFu: 1,
        hideActiveBtn: 1,
        trackPanel: PANEL_ID.TongTianTaFollow,
        index: 440 + i,
        allMapGuaji: 1,
        hangupPoints: [post],
      }) as const,
  ),
)
