import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { BinManager } from '../../src/world/figures/BinManager'
import { ModelType } from '../../src/world/figures/CritterConst'
import packFigures from './figures'

const frames = [0, 1].map(x => ({ x: x * 3, y: 0, w: 1, h: 1, dx: x, dy: 0 }))
const action = (sheet: string) => ({ sheet, dirs: [frames] })

test('the client knows how figures stand before it knows all that they do, and finds their sheets', () => {
  const folder = mkdtempSync(join(tmpdir(), 'figures-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  mkdirSync(join(folder, 'cloth'))
  const write = (id: string, actions: object, ...sheets: string[]) => {
    writeFileSync(join(folder, `cloth/${id}.json`), JSON.stringify({ id, height: 90, actions }))
    for (const sheet of sheets) writeFileSync(join(folder, `cloth/${sheet}.webp`), 'picture')
  }
  write('2400', { 0: action('2400-0'), 1: action('2400'), 6: action('2400') }, '2400-0', '2400')
  write('601102', { 0: action('601102'), 6: action('601102') }, '601102')

  const bundle = new Map<string, Uint8Array>()
  const files = new Map<string, Uint8Array>()
  packFigures(
    { add: (_, path, bytes) => bundle.set(path, bytes), file: (path, bytes) => files.set(path, bytes) },
    folder,
  )
  const bin = new BinManager()
  /** The number of pictures of each action. */
  const countPictures = (id: number) =>
    Object.entries(bin.getModel(ModelType.Cloth, id)?.actions ?? {}).map(([action, { sheet, dirs }]) => {
      expect(files.has(sheet)).toBe(true)
      return `${action}: ${dirs[0]?.length}`
    })
  bin.loadBinConfig(ModelType.Cloth, bundle.get('config/cloth') ?? new Uint8Array())
  expect(countPictures(2400)).toEqual(['0: 2'])
  expect(countPictures(601102)).toEqual(['0: 1'])
  bin.loadBinConfig(ModelType.Cloth, bundle.get('config/latercloth') ?? new Uint8Array())
  expect(countPictures(2400)).toEqual(['0: 2', '1: 2', '6: 2'])
  expect(countPictures(601102)).toEqual(['0: 2', '6: 2'])
})
