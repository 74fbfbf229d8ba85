// Packs the maps: the data file of each, and its pictures, which `content/maps/draw.ts` has drawn before.
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Output } from '../output'

export const inputs = ['content/maps', 'src/world/figures/CritterConst.ts', 'src/world/map/mapFile.ts']

const pictures = join(import.meta.dirname, '../maps/pictures')

export default async function buildMaps(out: Output): Promise<void> {
  // read only now, when the build has noted the state of the inputs: later changes are built next time
  const { plans } = await import('../maps/plans')
  const { fileOf } = await import('../maps/file')
  for (const plan of plans) {
    out.add('BundleData', `mapdata/${plan.res}`, fileOf(plan))
    const folder = join(pictures, plan.res)
    if (!existsSync(folder))
      throw new Error(`${plan.id} has no pictures: npx tsx content/maps/draw.ts ${plan.id}`)
    for (const name of readdirSync(folder))
      out.file(`map/${plan.res}/${name}`, readFileSync(join(folder, name)))
  }
}
