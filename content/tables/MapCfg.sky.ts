// The halls of the sky tower (通天塔).
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { halls } from '../bosses/skyTower'
import { rows } from '../rows'
import { instance } from './MapCfg'

export default rows(
  'MapCfg',
  halls.map(({ map, ground, enter, post }, i) =>
    instance(
      { ...ground.places, enter },
      { map, name: `通天塔·${ground.name}` },
      {
        isByCall: 1,
        trackPanel: PANEL_ID.TongTianTaFollow,
        index: 440 + i,
        allMapGuaji: 1,
        hangupPoints: [post],
      },
    ),
  ),
)
