// The bosses of the hunting grounds as entries of the boss finder (激战BOSS).
import type { BossgroupRow } from '../../src/bosses/tables'
import { JOB } from '../../src/config/enums'
import { groupOf, realmGroup, regionOf, regions, WANDERERS, wanderers } from '../bosses/lairs'
import { boxOf, treasureOf } from '../drops'
import type { PlacedGround } from '../grounds'
import { bossLevelOf, grounds, tierOf } from '../grounds'
import { rows } from '../rows'
import { LAST_REGION, RARE, REALM } from './XiyouBossShowCfg'

const WEAPON_SLOT = 0

/**
 * The drops that the page shows, the rarest first: a treasure, a box with equipment of choice, a weapon for each job.
 */
const rareDrops = (ground: PlacedGround): string[] => {
  const tier = tierOf(ground)
  const weapons = [JOB.ZHANSHI, JOB.FASHI, JOB.DAOSHI].map(job => `EB${tier}${job}${WEAPON_SLOT}`)
  return [...treasureOf(tier), boxOf(tier), ...weapons]
}

const lastRegion = grounds.filter(ground => regionOf(ground) === regions.length)

export default rows('BossgroupCfg', { references: { rewardItem: ['ItemCfg', 'EquipCfg'] } }, [
  ...grounds.map(
    (ground): BossgroupRow => ({
      id: String(groupOf(ground)),
      bossName: ground.boss.name,
      bosslv: bossLevelOf(ground),
      tabType: RARE,
      subType: regionOf(ground),
      rewardItem: rareDrops(ground),
    }),
  ),
  // the bosses of the last region are also on the page of gods and demons (魔界)
  ...lastRegion.map(
    (ground): BossgroupRow => ({
      id: String(realmGroup(ground)),
      bossName: ground.boss.name,
      bosslv: bossLevelOf(ground),
      tabType: REALM,
      subType: LAST_REGION,
      rewardItem: rareDrops(ground),
    }),
  ),
  ...wanderers.map(
    ({ group, name, ground }): BossgroupRow => ({
      id: String(group),
      bossName: name,
      bosslv: bossLevelOf(ground),
      tabType: RARE,
      subType: WANDERERS,
      rewardItem: rareDrops(ground),
      // the ground is open one level early
      checkShowjzboss: [0, ground.from - 1],
    }),
  ),
])
