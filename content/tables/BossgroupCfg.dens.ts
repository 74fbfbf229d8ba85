// The bosses of the dens as entries of the boss finder: palaces (天罡), lands of Pangu (盘古) and thrones (大陆主宰).
import { PANGU, palaces, panguLands, promised, REALM, RULERS, thrones } from '../bosses/dens'
import { rows } from '../rows'

type Land = (typeof panguLands | typeof thrones)[number]
const groups = ({ holders }: Land, tabType: number, subType: number) =>
  holders.map(holder => ({
    id: String(holder.group),
    bossName: holder.name,
    bosslv: holder.level,
    tabType,
    subType,
    rewardItem: promised(holder).map(([id]) => id),
  }))

// palaces need their rows too: requests name a boss by its group
export default rows('BossgroupCfg', { references: { rewardItem: ['ItemCfg', 'EquipCfg'] } }, [
  ...palaces.map(({ group, name, level, kind, place }) => ({
    id: String(group),
    bossName: name,
    bosslv: level,
    tabType: kind,
    subType: place,
    // their page shows the `rewards` in `MonsterCfg`
    rewardItem: [],
  })),
  ...panguLands.flatMap((land, i) => groups(land, PANGU, i + 1)),
  ...thrones.flatMap(throne => groups(throne, REALM, RULERS)),
])
