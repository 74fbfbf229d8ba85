import { groupOf, realmGroup, regionOf, regions, WANDERERS, wanderers } from '../bosses/lairs'
import { boxOf, treasureOf } from '../drops'
import type { Placed } from '../grounds'
import { grounds, tierOf } from '../grounds'
import { rows } from '../rows'

/** What one hopes for, the rarest first: its treasure, a piece of one's choice, a weapon for each job. */
const hopes = (ground: Placed): string[] => {
  const tier = tierOf(ground)
  return [...treasureOf(tier), boxOf(tier), ...['00', '10', '20'].map(piece => `EB${tier}${piece}`)]
}

const last = grounds.filter(ground => regionOf(ground) === regions.length)

export default rows('BossgroupCfg', { references: { rewardItem: ['ItemCfg', 'EquipCfg'] } }, [
  ...grounds.map(ground => ({
    id: String(groupOf(ground)),
    bossName: ground.boss.name,
    bosslv: ground.from + 9,
    tabType: 1,
    subType: regionOf(ground),
    rewardItem: hopes(ground),
  })),
  // once more for those who have become gods or demons
  ...last.map(ground => ({
    id: String(realmGroup(ground)),
    bossName: ground.boss.name,
    bosslv: ground.from + 9,
    tabType: 8,
    subType: 1,
    rewardItem: hopes(ground),
  })),
  ...wanderers.map(({ group, name, ground }) => ({
    id: String(group),
    bossName: name,
    bosslv: ground.from + 9,
    tabType: 1,
    subType: WANDERERS,
    rewardItem: hopes(ground),
    checkShowjzboss: [0, ground.from - 1],
  })),
])
