// What a server finds after another was killed.
import { copyFileSync, mkdtempSync, readdirSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { onTestFinished } from 'vitest'
import { type Kept, Store } from './Store'

export const fresh = () => ({
  openTime: 1,
  ahead: 0,
  maintenance: false,
  clientVersion: '1.0.0',
  lastRole: 0,
  accounts: {},
  roles: {},
})

export function folder(): string {
  const made = mkdtempSync(join(tmpdir(), 'store-'))
  onTestFinished(() => rmSync(made, { recursive: true }))
  return made
}

export async function found(data: string): Promise<Kept> {
  const copy = folder()
  for (const name of readdirSync(data).filter(name => /^world/.test(name)))
    copyFileSync(join(data, name), join(copy, name))
  const store = new Store(copy, fresh)
  await store.close()
  return store.kept
}
