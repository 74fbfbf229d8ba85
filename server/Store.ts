import { mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { open, rename } from 'node:fs/promises'
import { join } from 'node:path'
import type { Role } from './Role'
import { Trouble } from './settings'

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
  /** How often the server was merged with others, and when it was the last time. */
  merged?: { count: number; time: number }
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
  readonly #lock: string
  #written: string
  #last: Promise<void> = Promise.resolve()

  constructor(folder: string, fresh: () => Omit<Kept, 'format'>) {
    mkdirSync(folder, { recursive: true })
    this.#lock = join(folder, 'in-use')
    lock(this.#lock, folder)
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

  /** The last save; after it another server may have the folder. */
  async close(): Promise<void> {
    await this.save()
    rmSync(this.#lock, { force: true })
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

/** Two servers on one folder would write over each other's characters. */
function lock(file: string, folder: string): void {
  const owner = Number(readText(file))
  if (owner && owner !== process.pid && isRunning(owner))
    throw new Trouble(
      `Another server (process ${owner}) has the characters in ${folder}. Choose another folder with DATA=FOLDER.`,
    )
  writeFileSync(file, String(process.pid))
}

function isRunning(pid: number): boolean {
  try {
    return process.kill(pid, 0)
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'EPERM'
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
  throw new Trouble(
    `The characters in ${file} could not be read. The file is now ${aside}; start again to begin anew.`,
  )
}
