import { firstLands, PANGU, palaces, promised } from '../dens'
import { rows } from '../rows'

// By these the server knows who is asked for.
export default rows('BossgroupCfg', { points: { rewardItem: ['ItemCfg', 'EquipCfg'] } }, [
  ...palaces.map(({ group, name, level, kind, place }) => ({
    id: String(group),
    bossName: name,
    bosslv: level,
    tabType: kind,
    subType: place,
    rewardItem: [],
  })),
  ...firstLands.flatMap(({ holders }, i) =>
    holders.map(holder => ({
      id: String(holder.group),
      bossName: holder.name,
      bosslv: holder.level,
      tabType: PANGU,
      subType: i + 1,
      rewardItem: promised(holder).map(([id]) => id),
    })),
  ),
])
