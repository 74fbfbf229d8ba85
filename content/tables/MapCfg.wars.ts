import { ATTACK_MODE } from '../../src/config/enums'
import { sixPaths, wars } from '../pvp/wars'
import { rows } from '../rows'
import { instance } from './MapCfg'

export default rows(
  'MapCfg',
  wars.map((war, i) =>
    instance({ ...war, music: ['war'] }, war, {
      // who is whose enemy follows from the sides
      pkmodes: [ATTACK_MODE.ALL],
      isShared: 1,
      isContest: 1,
      ...(war.isCross && { iscross: 1 }),
      ...(war === sixPaths && { hasFloors: 1 }),
      isArena: 1,
      trackPanel: war.track,
      index: 470 + i,
      hangupPoints: [[...war.middle]],
    }),
  ),
)
