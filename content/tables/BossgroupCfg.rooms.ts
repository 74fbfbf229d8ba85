// The bosses of the gem rooms (宝石密室) as entries of the boss finder.
import { gemRooms, keeperDrops, roomKeepers } from '../bosses/gemRooms'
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
    rewardItem: shownOf(keeperDrops(level)).map(([item]) => item),
  })),
)
