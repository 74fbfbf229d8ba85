import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { table } from '../../content/tables'

test('every reason for a refusal in the code has a row with a code in ErrorCfg', () => {
  const folder = join(import.meta.dirname, '..')
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter(
    name => name.endsWith('.ts') && !name.endsWith('.test.ts'),
  )
  const reasons = files.flatMap(name =>
    [...readFileSync(join(folder, name), 'utf8').matchAll(/'(e_[a-z\d_]+)'/g)].map(([, reason]) => reason),
  )
  const known = new Set(table('ErrorCfg').flatMap(({ id, code }) => (code ? id : [])))
  expect(reasons.length).toBeGreaterThan(100)
  expect([...new Set(reasons)].filter(reason => !known.has(reason ?? ''))).toEqual([])
})
