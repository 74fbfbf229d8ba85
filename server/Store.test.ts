import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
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

function folder(): string {
  const made = mkdtempSync(join(tmpdir(), 'store-'))
  onTestFinished(() => rmSync(made, { recursive: true }))
  return made
}

test('what was saved is there after the server was killed, also in the middle of writing', async () => {
  const data = folder()
  const store = new Store(data, fresh)
  store.kept.accounts.ann = { name: 'ann', roles: [], history: [1] }
  await store.save()
  store.kept.accounts.ann.history.push(2)
  await Promise.all([store.save(), store.save()])
  writeFileSync(join(data, 'world.json.new'), '{"format":1,"acc')
  expect(new Store(data, fresh).kept.accounts.ann?.history).toEqual([1, 2])
})

test('a file that cannot be read is put aside, not written over', () => {
  const data = folder()
  writeFileSync(join(data, 'world.json'), '{"format":1,')
  expect(() => new Store(data, fresh)).toThrow(/could not be read/)
  const aside = readdirSync(data).find(file => file.includes('unreadable')) ?? ''
  expect(readFileSync(join(data, aside), 'utf8')).toBe('{"format":1,')
  expect(new Store(data, fresh).kept.openTime).toBe(1)
})

test('two servers do not share a folder', async () => {
  const data = folder()
  const store = new Store(data, fresh)
  writeFileSync(join(data, 'in-use'), String(process.ppid))
  expect(() => new Store(data, fresh)).toThrow(/DATA=/)
  await store.close()
  expect(new Store(data, fresh).kept.openTime).toBe(1)
})
