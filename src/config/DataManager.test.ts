import { beforeAll, expect, test, vi } from 'vitest'
import { fillNow } from '../engine/needs'
import { loaderManager } from '../needs/loaderManager'
import { DataManager } from './DataManager'
import { packTables } from './tableFile'

/** A file with tables, as the server sends it. */
const fileOf = (tables: Record<string, [key: string, row: object][]>) =>
  new TextEncoder().encode(packTables(Object.entries(tables)))

const files: Record<string, Uint8Array> = {
  'config/names': fileOf({ UserName1Data: [['1', { firstName: '李', man: '白', woman: '' }]] }),
  'config/tables': fileOf({
    // the keys of an object would be sorted as numbers
    LevelCfg: [
      ['30', { lv: 30 }],
      ['7', { lv: 7 }],
      ['100', { lv: 100 }],
    ],
    WingFettersCfg: [['3_0_12', { star: 12 }]],
    ConstCfg: [
      ['bagInit', { id: 'bagInit', value: '60' }],
      ['hpItem0', { id: 'hpItem0', value: '20001;20002' }],
    ],
  }),
}
const tablesLoaded = vi.fn()

beforeAll(() =>
  fillNow(loaderManager, {
    tablesLoaded,
    loadData: (path, read, done) => {
      read(files[path] ?? new Uint8Array())
      done()
    },
  }),
)

test('has no rows, lists or parameters before loading', () => {
  expect(DataManager.getData('LevelCfg', 7)).toBeUndefined()
  expect(DataManager.getDatas('LevelCfg')).toBeUndefined()
  expect([...DataManager.getDataMap('LevelCfg')]).toEqual([])
  expect(DataManager.getGlobalInt('bagInit')).toBeNaN()
})

test('loads the names without the other tables, and calls back even if they were loaded before', async () => {
  const done = vi.fn()
  DataManager.loadNameZip(done)
  expect(DataManager.getDatas('UserName1Data')).toEqual([{ firstName: '李', man: '白', woman: '' }])
  expect(DataManager.getDatas('LevelCfg')).toBeUndefined()
  DataManager.loadNameZip(done)
  await vi.waitFor(() => expect(done).toHaveBeenCalledTimes(2))
  expect(tablesLoaded).not.toHaveBeenCalled()
})

test('loads all other tables, in the order of their rows', () => {
  DataManager.loadConfig(() => expect(tablesLoaded).toHaveBeenCalledOnce())
  expect(DataManager.getDatas('LevelCfg')?.map(row => row.lv)).toEqual([30, 7, 100])
  expect([...DataManager.getDataMap('LevelCfg').keys()]).toEqual(['30', '7', '100'])
  // the file lacks this table
  expect(DataManager.getDatas('MapCfg')).toEqual([])
})

test('finds a row by its key, and always returns the same object', () => {
  const row = DataManager.getData('LevelCfg', 7)
  expect(row).toBe(DataManager.getData('LevelCfg', '7'))
  expect(row).toBe(DataManager.getDatas('LevelCfg')?.[1])
  expect(DataManager.getData('WingFettersCfg', '3_0_12')).toEqual({ star: 12 })
  expect(DataManager.getData('WingFettersCfg', '0_3_12')).toBeUndefined()
})

test("doesn't return 0 for a missing global parameter", () => {
  expect(DataManager.getGlobalInt('bagInit')).toBe(60)
  expect(DataManager.getGlobalInt('bagFullTipNum')).toBeNaN()
  expect(DataManager.getGlobalPars('hpItem0')).toBe('20001;20002')
  expect(DataManager.getGlobalPars('daiJingJuan')).toBe('')
})

test('a damaged file leaves the tables as they were', () => {
  const levels = DataManager.getDatas('LevelCfg')
  const whole = fileOf({ LevelCfg: [['1', { lv: 1 }]], MapCfg: [['m1', { id: 'm1' }]] })
  const loginPage = new TextEncoder().encode('<html>this network wants a login</html>')
  for (const file of [whole.subarray(0, -1), whole.subarray(0, 40), whole.subarray(0, 0), loginPage]) {
    expect(() => DataManager.take(file)).toThrow()
    expect(DataManager.getDatas('LevelCfg')).toBe(levels)
  }
  DataManager.take(whole)
  expect(DataManager.getDatas('LevelCfg')).toEqual([{ lv: 1 }])
})
