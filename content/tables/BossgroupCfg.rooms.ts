import { gemRooms, ofKeeper, roomKeepers } from '../bosses/gemRooms'
import { shownOf } from '../bosses/gemTower'
import { rows } from '../rows'

export default rows(
  'BossgroupCfg',
  { references: { rewardItem: ['ItemCfg', 'EquipCfg'] } },
  roomKeepers.map(({ group, name, level }) => ({
    id: String(group),
    bossName: name,
    bosslv: level,
    tabType: gemRooms.tabType,
    subType: gemRooms.subType,
    rewardItem: shownOf(ofKeeper(level)).map(([item]) => item),
  })),
)
