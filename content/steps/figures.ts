// Packs what figures and effects are made of: one file a layer with the data of each model, and the sheets as
// files of their own, which the client loads when it first draws them.
import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { LayerOrder, ModelFrames } from '../../src/engine/frames'
import { packModels } from '../../src/world/figures/models'
import type { Output } from '../output'

export const inputs = ['content/figures', 'src/world/figures/models.ts', 'src/config/columns.ts']

export const layers = ['cloth', 'weapon', 'wing', 'effect', 'hat', 'shield'] as const

export default function packFigures(out: Output, folder = join(import.meta.dirname, '../figures')): void {
  for (const layer of layers) {
    const models: ModelFrames[] = []
    const from = join(folder, layer)
    const files = existsSync(from) ? readdirSync(from).filter(file => file.endsWith('.json')) : []
    for (const file of files) {
      const model = JSON.parse(readFileSync(join(from, file), 'utf8')) as ModelFrames
      const sheets = new Map<string, string>()
      for (const action of Object.values(model.actions)) {
        let address = sheets.get(action.sheet)
        if (!address) {
          const image = readFileSync(join(from, `${action.sheet}.webp`))
          const mark = createHash('sha256').update(image).digest('hex').slice(0, 8)
          address = `figures/${layer}/${action.sheet}.${mark}.webp`
          out.file(address, image)
          sheets.set(action.sheet, address)
        }
        action.sheet = address
      }
      models.push(model)
    }
    out.add('BundleData', `config/${layer}`, packModels(models), 'json')
  }
  const order = join(folder, 'order.json')
  const table: LayerOrder = existsSync(order) ? JSON.parse(readFileSync(order, 'utf8')) : {}
  out.add('BundleData', 'config/frameindex', Buffer.from(JSON.stringify(table)), 'json')
}
