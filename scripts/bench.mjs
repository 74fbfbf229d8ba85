// `npm run bench`: every file in `bench/` measures something beside what it is compared with, in the same run, and
// hands back rows. A word after the command chooses files by name. `npm run bench -- --long` fights for ten minutes
// instead, `--long=2` for two. Nothing fails on a time.
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { browserFor } from './chromium.mjs'
import { install, root, stop } from './install.mjs'

/** @typedef {{ name: string, measured: string, compared: string, limit: string, within: boolean }} Row */

await install()
const { buildClient, buildContent, packLarge } = await import('./build.mjs')
const problem = (await Promise.all([buildClient(), buildContent(), browserFor()])).join('')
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
// what a benchmark left open must not hold the command
process.exit()
