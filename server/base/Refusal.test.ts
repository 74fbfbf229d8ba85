import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { table } from '../../content/tables'

test('each reason that the server names has a code, by which clients find its text', () => {
  const folder = join(import.meta.dirname, '..')
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter(
    name => name.endsWith('.ts') && !name.endsWith('.test.ts'),
  )
  const named = files.flatMap(name =>
    [...readFileSync(join(folder, name), 'utf8').matchAll(/'(e_[a-z\d_]+)'/g)].map(([, reason]) => reason),
  )
  const known = new Set(table('ErrorCfg').flatMap(({ id, code }) => (code ? id : [])))
  expect(named.length).toBeGreaterThan(100)
  expect([...new Set(named)].filter(reason => !known.has(reason ?? ''))).toEqual([])
})
