import { palaces } from '../dens'
import { rows } from '../rows'

// By these the server knows who is asked for.
export default rows(
  'BossgroupCfg',
  palaces.map(({ group, name, level, kind, place }) => ({
    ...{ id: String(group), bossName: name, bosslv: level, tabType: kind, subType: place, rewardItem: [] },
  })),
)
