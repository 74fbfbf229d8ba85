// `npm test`: one command that proves the project. Arguments choose test files, as `npm test src/core`.
import { readFileSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { browserFor } from './chromium.mjs'
import { install, root, run, stop, tools } from './install.mjs'

await install()
const { buildClient, buildContent } = await import('./build.mjs')

/** @param {string[]} args */
const node = async args => {
  const { code, output } = await run('node', args, { quiet: true })
  return code ? output || `ended with ${code}` : ''
}

/** Each says what is wrong, or nothing. */
const checks = {
  browser: browserFor,
  types: () => node([tools.tsc]),
  lint: () => node([tools.biome, 'check']),
  rooms: () => node(['--import', 'tsx', 'scripts/rooms.ts']),
  client: buildClient,
  content: buildContent,
}

const wrong = await Promise.all(
  Object.entries(checks).map(async ([name, check]) => {
    const from = performance.now()
    const problem = await check()
    const seconds = ((performance.now() - from) / 1000).toFixed(1)
    console.info(`${name.padEnd(8)} ${problem ? 'FAILED' : 'ok'} ${seconds} s`)
    if (problem) console.error(problem.trimEnd())
    return problem ? name : ''
  }),
)
const failed = wrong.filter(Boolean)
if (failed.length) stop(`Not tested, for these failed: ${failed.join(', ')}`)

const report = join(root, 'dist/tests.json')
rmSync(report, { force: true })
const { code } = await run('node', [
  tools.vitest,
  'run',
  '--reporter=default',
  '--reporter=json',
  `--outputFile.json=${report}`,
  ...process.argv.slice(2),
])

/** @returns {{ numPassedTests: number, numFailedTests: number, testResults: { status: string, assertionResults: unknown[] }[] }} */
function results() {
  try {
    return JSON.parse(readFileSync(report, 'utf8'))
  } catch {
    return stop('The tests ended without a result.')
  }
}
const { numPassedTests, numFailedTests, testResults } = results()
// a file that does not even load holds no test that could fail
const broken = testResults.filter(file => file.status === 'failed' && !file.assertionResults.length).length
console.info(`\n${numPassedTests} passed, ${numFailedTests + broken} failed`)
process.exitCode = code
