import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { BinManager } from '../../src/world/figures/BinManager'
import { ModelType } from '../../src/world/figures/CritterConst'
import packFigures from './figures'

test('the client can read packed figures, and finds their sheets', () => {
  const folder = mkdtempSync(join(tmpdir(), 'figures-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  mkdirSync(join(folder, 'cloth'))
  const frame = { x: 0, y: 0, w: 1, h: 1, dx: 0, dy: 0 }
  const action = { sheet: '2400-all', dirs: [[frame]] }
  writeFileSync(
    join(folder, 'cloth/2400.json'),
    JSON.stringify({ id: '2400', height: 90, actions: { 0: action, 1: action } }),
  )
  writeFileSync(join(folder, 'cloth/2400-all.webp'), 'picture')

  const bundle = new Map<string, Uint8Array>()
  const files = new Map<string, Uint8Array>()
  packFigures(
    { add: (_, path, bytes) => bundle.set(path, bytes), file: (path, bytes) => files.set(path, bytes) },
    folder,
  )
  const names = ['cloth', 'weapon', 'wing', 'hat', 'shield', 'effect', 'frameindex']
  expect([...bundle.keys()].sort()).toEqual(names.map(name => `config/${name}`).sort())

  const bin = new BinManager()
  bin.loadBinConfig(ModelType.Cloth, bundle.get('config/cloth') ?? new Uint8Array())
  const model = bin.getModel(ModelType.Cloth, 2400)
  const sheets = Object.values(model?.actions ?? {}).map(a => a.sheet)
  expect(model?.height).toBe(90)
  // both actions share one sheet
  expect(sheets).toHaveLength(2)
  expect(files.size).toBe(1)
  for (const sheet of sheets) expect(files.has(sheet)).toBe(true)
})
