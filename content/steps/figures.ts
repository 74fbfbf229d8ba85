// Packs figures and effects: for each layer a file with the data of its models, and the sheets of pictures as single
// files, which the client loads when it first draws them.
import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { type Frame, type LayerOrder, type ModelFrames, PREVIEW } from '../../src/engine/frames'
import { packModels } from '../../src/world/figures/models'
import type { Output } from '../output'

export const inputs = ['content/figures', 'src/world/figures/models.ts', 'src/config/columns.ts']

const layers = ['cloth', 'weapon', 'wing', 'effect', 'hat', 'shield'] as const

export default function packFigures(out: Output, folder = join(import.meta.dirname, '../figures')): void {
  const send = (name: string): string => {
    const image = readFileSync(join(folder, `${name}.webp`))
    const mark = createHash('sha256').update(image).digest('hex').slice(0, 8)
    const address = `figures/${name}.${mark}.webp`
    out.file(address, image)
    return address
  }
  const read = <T>(name: string, none: T): T => {
    const file = join(folder, `${name}.json`)
    return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : none
  }
  const crowd = read<Record<string, Frame[][]>>('crowd', {})
  const crowdSheet = Object.keys(crowd).length ? send('crowd') : ''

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
          address = send(`${layer}/${action.sheet}`)
          sheets.set(action.sheet, address)
        }
        action.sheet = address
      }
      const glimpse = layer === 'effect' ? undefined : crowd[model.id]
      if (glimpse) model.actions[PREVIEW] = { sheet: crowdSheet, dirs: glimpse }
      models.push(model)
    }
    out.add('BundleData', `config/${layer}`, packModels(models), 'json')
  }
  const order = read<LayerOrder>('order', {})
  out.add('BundleData', 'config/frameindex', Buffer.from(JSON.stringify(order)), 'json')
}
