// Helpers for tests with saved data.
import { copyFileSync, mkdtempSync, readdirSync } from 'node:fs'
import { rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setImmediate } from 'node:timers/promises'
import { setFlagsFromString } from 'node:v8'
import { runInNewContext } from 'node:vm'
import { onTestFinished } from 'vitest'
import { type Kept, Store } from './Store'

/** The data of a new server. */
export const emptyWorld = () => ({
  openTime: 1,
  ahead: 0,
  maintenance: false,
  clientVersion: '1.0.0',
  lastRole: 0,
  accounts: {},
  roles: {},
})

/** Makes a folder that is deleted after the test. */
export function makeFolder(): string {
  const folder = mkdtempSync(join(tmpdir(), 'store-'))
  onTestFinished(() => deleteFolder(folder))
  return folder
}

/**
 * Makes sure that the files of closed stores can be moved and deleted on Windows, where they stay open until their
 * statements are garbage collected.
 */
export async function releaseFiles(): Promise<void> {
  if (process.platform !== 'win32') return
  setFlagsFromString('--expose-gc')
  runInNewContext('gc')()
  await setImmediate()
}

/** Deletes a folder with the files of a closed store. */
export async function deleteFolder(data: string): Promise<void> {
  await releaseFiles()
  await rm(data, { recursive: true, maxRetries: 3 })
}

/** The data that a new server finds if the one in that folder is killed now. */
export async function readStore(data: string): Promise<Kept> {
  const copy = makeFolder()
  for (const name of readdirSync(data).filter(file => file.startsWith('world')))
    copyFileSync(join(data, name), join(copy, name))
  const store = new Store(copy, emptyWorld)
  await store.close()
  return store.kept
}
