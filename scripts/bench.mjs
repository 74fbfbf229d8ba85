// `npm run bench` runs the benchmarks in `bench/`. Each one also measures something to compare with, and returns rows
// for the output. An argument selects benchmarks by name. `npm run bench -- --long` instead fights for ten minutes,
// `--long=2` for two. Exceeding a limit is only reported, and doesn't make the command fail.
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { ensureBrowser } from './chromium.mjs'
import { install, root, stop } from './install.mjs'

/** @typedef {{ name: string, measured: string, compared: string, limit: string, within: boolean }} Row */

await install()
const { buildClient, buildContent, packLarge } = await import('./build.mjs')
const problem = (await Promise.all([buildClient(), buildContent(), ensureBrowser()])).join('')
if (problem) stop(problem)
await packLarge()

const { register } = await import('tsx/esm/api')
register()
const folder = join(root, 'bench')
const [wanted = ''] = process.argv.slice(2)
const minutes = wanted.startsWith('--long') ? Number(wanted.split('=')[1] ?? 10) : 0
/** @param {string} name */
const isWanted = name => (minutes ? name === 'long.ts' : name !== 'long.ts' && name.includes(wanted))
for (const file of readdirSync(folder).filter(name => name.endsWith('.ts') && isWanted(name))) {
  try {
    /** @type {{ default?: (minutes: number) => Row[] | Promise<Row[]> }} */
    const { default: measure } = await import(pathToFileURL(join(folder, file)).href)
    for (const { name, measured, compared, limit, within } of (await measure?.(minutes)) ?? [])
      console.info(
        `${name}: ${measured}, compared with ${compared}; limit ${limit}: ${within ? 'within' : 'over'}`,
      )
  } catch (error) {
    console.error(`${file} could not be measured:`, error)
    process.exitCode = 1
  }
}
// ends even if a benchmark has left something open
process.exit()
