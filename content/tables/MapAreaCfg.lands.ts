import { readdirSync } from 'node:fs'
import { plans } from '../maps/plans'
import { rows, type Source } from '../rows'
import { areaRow } from './MapAreaCfg'

// Wherever one part of a map is safe and another isn't, one hears it at the border.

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
    .filter(({ id }) => id !== 'm1011' && id !== 'm1021')
    .flatMap(({ id, resId }) => {
      const here = areas.get(String(resId)) ?? []
      const hasBorder = new Set(here.map(({ fight }) => fight)).size > 1
      return hasBorder ? here.map(area => areaRow(id, area.id, { isWild: area.fight })) : []
    }),
)
