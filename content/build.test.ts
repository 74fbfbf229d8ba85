import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, utimesSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { build } from './build'

let root = ''
let second = 0
/** Writes a file whose time is one second after that of the last one. */
const put = (path: string, text: string): void => {
  writeFileSync(join(root, path), text)
  utimesSync(join(root, path), ++second, second)
}
const read = (path: string): string => readFileSync(join(root, 'dist/res', path), 'utf8')
const index = (): { version: string; files: Record<string, string> } =>
  JSON.parse(read('BundleData/index.json'))
/** Writes a step of the build. Each test needs other names, because Node.js caches modules. */
const writeStep = (name: string, body: string, inputs = "export const inputs = ['in']"): void =>
  put(
    `content/steps/${name}.ts`,
    `import { readdirSync, readFileSync } from 'node:fs'
     const folder = ${JSON.stringify(join(root, 'in'))}
     ${inputs}
     export default out => { ${body} }`,
  )

beforeEach(() => {
  root = mkdtempSync(join(tmpdir(), 'content-'))
  for (const folder of ['in', 'content/steps']) mkdirSync(join(root, folder), { recursive: true })
  vi.spyOn(console, 'info').mockImplementation(() => {})
  vi.spyOn(console, 'error').mockImplementation(() => {})
})
afterEach(() => {
  rmSync(root, { recursive: true })
  vi.restoreAllMocks()
})

test('runs a step again only if its inputs have changed, and removes old files', async () => {
  put('in/m1', 'one')
  writeStep(
    'pack',
    "for (const f of readdirSync(folder)) out.add('BundleData', 'map/' + f, readFileSync(folder + '/' + f))",
  )
  expect(await build({ root })).toEqual([])
  const before = index()
  expect(read(`BundleData/${before.files['map/m1']}`)).toBe('one')
  expect(read('bunderver.ver')).toMatch(/^\w{8}$/)

  await build({ root })
  // the build reports the time of each step that it runs: so this second build has run none
  expect(console.info).toHaveBeenCalledTimes(1)

  const version = read('bunderver.ver')
  put('in/m1', 'two')
  put('in/m2', 'new')
  await build({ root })
  const after = index()
  expect(after.version).not.toBe(before.version)
  expect(read('bunderver.ver')).not.toBe(version)
  expect(read(`BundleData/${after.files['map/m1']}`)).toBe('two')
  expect(readdirSync(join(root, 'dist/res/BundleData/map'))).toHaveLength(2)
})

test('keeps the last results of a failing step, runs the other steps, and tries the failed one again', async () => {
  put('in/input', 'good')
  // fails while its folder holds more than one file
  writeStep(
    'fragile',
    "out.file('copy', readFileSync(folder + '/input')); if (readdirSync(folder).length > 1) throw new Error('bad')",
  )
  writeStep('robust', "out.file('other', Buffer.from('other'))")
  expect(await build({ root })).toEqual([])

  put('in/second', 'x')
  expect(await build({ root })).toEqual(['fragile.ts'])
  expect(read('copy')).toBe('good')
  expect(read('other')).toBe('other')
  expect(await build({ root })).toEqual(['fragile.ts'])

  rmSync(join(root, 'in/second'))
  expect(await build({ root })).toEqual([])
})
