// What maps tell of the bosses on them.
import { table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { feature } from '../feature'
import { Monster } from '../world/Monster'
import type { Region } from '../world/Region'

/** When the fallen are back, by the id of their row. */
const returns = new WeakMap<Region, Map<string, number>>()

export default feature({
  killed(victim) {
    const { region } = victim
    if (!region || !(victim instanceof Monster) || !victim.spawn?.back) return
    if (!returns.has(region)) returns.set(region, new Map())
    returns.get(region)?.set(victim.row.id, region.game.now() + victim.spawn.back * 1000)
  },

  requests: {
    [ProtoId.C_467]({ region, game }, { strValue: regionId }) {
      if (!region || region.id !== regionId) return { list: [] }
      const alive = new Set<string>()
      for (const one of region.entities.values()) if (one instanceof Monster) alive.add(one.row.id)
      const bosses = table('MapMiniCfg').flatMap(({ mapId, refreshmonsterId }) =>
        mapId === region.map && refreshmonsterId ? refreshmonsterId : [],
      )
      return {
        list: bosses.map(strValue => ({
          strValue,
          intValue: alive.has(strValue) ? 1 : 0,
          intValue2: Math.max(0, (returns.get(region)?.get(strValue) ?? 0) - game.now()),
        })),
      }
    },
  },
})
