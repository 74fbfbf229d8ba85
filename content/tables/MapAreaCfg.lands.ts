// The hints at the borders of safe areas (安全区), on all maps that have such a border.
import { readdirSync } from 'node:fs'
import { plans } from '../maps/plans'
import { rows, type Source } from '../rows'
import { areaRow } from './MapAreaCfg'

const files = readdirSync(import.meta.dirname).filter(file => /^MapCfg\..*ts$/.test(file))
const maps = await Promise.all(
  files.map(async file => {
    const { href } = new URL(file, import.meta.url)
    return ((await import(/* @vite-ignore */ href)) as { default: Source<'MapCfg'> }).default
  }),
)
const areas = new Map(plans.map(plan => [String(plan.res), plan.areas]))

export default rows(
  'MapAreaCfg',
  { key: ['mapId', 'areaId'], references: { mapId: 'MapCfg', enterPars: 'ErrorCfg' } },
  maps
    .flatMap(({ entries }) => entries.map(([, map]) => map))
    // `MapAreaCfg.ts` has the town's rows, since one of its areas, the camp fire, has no hint
    .filter(({ id }) => id !== 'm1011')
    .flatMap(({ id, resId }) => {
      const mapAreas = areas.get(String(resId)) ?? []
      const hasBorder = new Set(mapAreas.map(({ fight }) => fight)).size > 1
      return hasBorder ? mapAreas.map(area => areaRow(id, area.id, { isWild: area.fight })) : []
    }),
)
