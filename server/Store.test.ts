import { spawnSync } from 'node:child_process'
import {
  existsSync,
  mkdtempSync,
  readdirSync,
  renameSync,
  rmSync,
  truncateSync,
  writeFileSync,
} from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import Database from 'libsql'
import { expect, onTestFinished, test, vi } from 'vitest'
import type { Role } from './Role'
import { Store } from './Store'

const fresh = () => ({
  openTime: 1,
  ahead: 0,
  maintenance: false,
  clientVersion: '1.0.0',
  lastRole: 0,
  accounts: {},
  roles: {},
})
const account = (name: string, ...roles: string[]) => ({ name, roles, history: [] })
const role = (id: string, exp = 0) => ({ id, exp }) as Role

function folder(): string {
  const made = mkdtempSync(join(tmpdir(), 'store-'))
  onTestFinished(() => rmSync(made, { recursive: true }))
  return made
}
/** A store as it is found after its server was killed. */
function killed(data: string): Store {
  const copy = folder()
  for (const name of readdirSync(data).filter(name => name.startsWith('world')))
    spawnSync('cp', ['-r', join(data, name), copy])
  return new Store(copy, fresh)
}

test('what was saved is there after the server was killed; nobody says what has changed', () => {
  const data = folder()
  const store = new Store(data, fresh)
  const ann = (store.kept.accounts.ann = account('ann', 'r1'))
  store.kept.roles.r1 = role('r1')
  store.save()
  ann.roles.push('r2')
  store.kept.roles.r2 = role('r2', 7)
  store.kept.lastRole = 2
  delete store.kept.roles.r1
  store.save()
  store.kept.roles.r2.exp = 9
  const { kept } = killed(data)
  expect(kept.accounts.ann?.roles).toEqual(['r1', 'r2'])
  expect([kept.roles.r1, kept.roles.r2?.exp, kept.lastRole, kept.openTime]).toEqual([undefined, 7, 2, 1])
  expect(kept.roles.constructor).toBeUndefined()
})

test('a change is found even if its owner was looked up long ago', () => {
  const data = folder()
  const store = new Store(data, fresh)
  const held = (store.kept.roles.r1 = role('r1'))
  store.save()
  const now = performance.now()
  vi.spyOn(performance, 'now').mockReturnValue(now + 3_600_000)
  for (let i = 0; i < 3; i++) store.save()
  held.exp = 5
  for (let i = 0; i < 3; i++) store.save()
  vi.restoreAllMocks()
  expect(killed(data).kept.roles.r1?.exp).toBe(5)
})

test('a trade is kept whole or not at all, and saving goes on when the disk has room again', () => {
  const data = folder()
  const store = new Store(data, fresh)
  const [a, b] = [(store.kept.roles.a = role('a', 10)), (store.kept.roles.b = role('b', 0))]
  store.save()
  a.exp = 0
  b.exp = 10
  const full = vi.spyOn(JSON, 'stringify')
  // the disk is full after the first of the two
  vi.spyOn(Database.prototype, 'transaction').mockImplementationOnce((() => () => {
    throw new Error('disk full')
  }) as never)
  store.save()
  expect(String(store.trouble)).toContain('disk full')
  expect(killed(data).kept.roles).toMatchObject({ a: { exp: 10 }, b: { exp: 0 } })
  full.mockRestore()
  store.save()
  expect(store.trouble).toBeUndefined()
  expect(killed(data).kept.roles).toMatchObject({ a: { exp: 0 }, b: { exp: 10 } })
})

test('one entry that is damaged harms no other, and is kept aside', () => {
  const data = folder()
  const store = new Store(data, fresh)
  store.kept.roles.a = role('a')
  store.kept.roles.b = role('b')
  store.close()
  const db = new Database(join(data, 'world.sqlite'))
  db.prepare(`UPDATE entries SET text = '{"id":"a","ex' WHERE id = 'a'`).run()
  db.close()
  const log = vi.fn()
  const next = new Store(data, fresh, log)
  expect(Object.keys(next.kept.roles)).toEqual(['b'])
  expect(log.mock.calls[0]?.[0]).toContain('the entry a of roles')
  next.close()
  const after = new Database(join(data, 'world.sqlite'))
  expect(after.prepare('SELECT text FROM damaged').get()).toMatchObject({ text: '{"id":"a","ex' })
  after.close()
})

test.each<[string, (file: string) => void, RegExp]>([
  ['is gone', file => rmSync(file), /not there any more.*copies.*sqlite/],
  ['is empty', file => truncateSync(file), /is empty.*copies.*sqlite/],
  [
    'is something else',
    file => writeFileSync(file, 'not a database'.repeat(99)),
    /can't be read.*copies.*sqlite/,
  ],
  [
    'comes from a newer version',
    file => {
      const db = new Database(file)
      db.exec('PRAGMA user_version = 99')
      db.close()
    },
    /newer version/,
  ],
])('a store that %s is no new world; the copy can take its place', (_how, harm, advice) => {
  const data = folder()
  const store = new Store(data, fresh)
  store.kept.roles.a = role('a', 3)
  store.save()
  store.copy()
  store.copy()
  store.close()
  const file = join(data, 'world.sqlite')
  harm(file)
  expect(() => new Store(data, fresh)).toThrow(advice)
  const copies = readdirSync(join(data, 'copies'))
  expect(copies).toHaveLength(1)
  renameSync(join(data, 'copies', copies[0] ?? ''), file)
  expect(new Store(data, fresh).kept.roles.a?.exp).toBe(3)
})

test('two servers do not share a folder, and a crashed one leaves it free', () => {
  const data = folder()
  const program = `import { Store } from ${JSON.stringify(join(import.meta.dirname, 'Store.ts'))}
    const store = new Store(${JSON.stringify(data)}, () => ({ openTime: 5, accounts: {}, roles: {} }))
    store.kept.lastRole = 4
    store.save()
    process.kill(process.pid, 'SIGKILL')`
  const { signal, stderr } = spawnSync('node', ['--import', 'tsx', '--input-type=module', '-e', program], {
    encoding: 'utf8',
  })
  expect([signal, stderr]).toEqual(['SIGKILL', ''])
  const store = new Store(data, fresh)
  expect([store.kept.openTime, store.kept.lastRole]).toEqual([5, 4])
  expect(() => new Store(data, fresh)).toThrow(/DATA=/)
  store.close()
  expect(new Store(data, fresh).kept.openTime).toBe(5)
})

test('the characters of the former file come along', () => {
  const data = folder()
  const old = {
    format: 1,
    ...fresh(),
    openTime: 8,
    accounts: { ann: account('ann', 'r1') },
    roles: { r1: role('r1', 6) },
  }
  writeFileSync(join(data, 'world.json'), JSON.stringify(old))
  const store = new Store(data, fresh)
  expect([store.kept.openTime, store.kept.roles.r1?.exp]).toEqual([8, 6])
  expect(existsSync(join(data, 'world.json.old'))).toBe(true)
  store.close()
  expect(new Store(data, fresh).kept.accounts.ann?.roles).toEqual(['r1'])
  const other = folder()
  writeFileSync(join(other, 'world.json'), '{"format":1,')
  expect(() => new Store(other, fresh)).toThrow(/world.json can't be read/)
})
