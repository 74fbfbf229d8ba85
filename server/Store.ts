import { mkdirSync, readFileSync, renameSync } from 'node:fs'
import { open, rename } from 'node:fs/promises'
import { join } from 'node:path'
import type { Role } from './Role'

export interface Account {
  name: string
  /** Ids of its characters, oldest first. */
  roles: string[]
  /** Indexes of the servers that it played on. */
  history: number[]
  frozen?: boolean
  /** Comes in before the opening and during maintenance. */
  white?: boolean
}

/** Everything that outlives the server. Features add what they keep for all players together. */
export interface Kept {
  format: 1
  /** When the server opened its doors for the first time. */
  openTime: number
  /** Milliseconds by which the game's clock was put forward. */
  ahead: number
  /** Only accounts of the white list come in. */
  maintenance: boolean
  /** What phones update their game to. */
  clientVersion: string
  lastRole: number
  accounts: Record<string, Account>
  roles: Record<string, Role>
}

/**
 * Keeps everything in one file, which is always whole: a new one is written beside it and then takes its place.
 * `save` sees by itself whether something changed, so nobody has to say so.
 */
export class Store {
  readonly kept: Kept
  readonly #file: string
  #written: string
  #last: Promise<void> = Promise.resolve()

  constructor(folder: string, fresh: () => Omit<Kept, 'format'>) {
    mkdirSync(folder, { recursive: true })
    this.#file = join(folder, 'world.json')
    this.#written = readText(this.#file)
    this.kept = this.#written ? parse(this.#written, this.#file) : { format: 1, ...fresh() }
    // they are looked up by names that clients send: "constructor" must find nothing
    for (const table of [this.kept.accounts, this.kept.roles]) Object.setPrototypeOf(table, null)
  }

  /** Resolves when all that there was at the call is on the disk. */
  save(): Promise<void> {
    const next = async () => {
      const text = JSON.stringify(this.kept)
      if (text !== this.#written) await this.#write(text)
    }
    // one after the other, also after one that failed
    this.#last = this.#last.then(next, next)
    return this.#last
  }

  async #write(text: string): Promise<void> {
    const draft = `${this.#file}.new`
    const file = await open(draft, 'w')
    try {
      await file.writeFile(text)
      await file.sync()
    } finally {
      await file.close()
    }
    await rename(draft, this.#file)
    this.#written = text
  }
}

function readText(file: string): string {
  try {
    return readFileSync(file, 'utf8')
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return ''
    throw error
  }
}

/** A file that can't be read is put aside, never written over. */
function parse(text: string, file: string): Kept {
  try {
    const kept = JSON.parse(text) as Kept
    if (kept.format === 1) return kept
  } catch {}
  const aside = `${file}.unreadable-${Date.now()}`
  renameSync(file, aside)
  throw new Error(
    `The characters in ${file} could not be read. The file is now ${aside}; start again to begin anew.`,
  )
}
