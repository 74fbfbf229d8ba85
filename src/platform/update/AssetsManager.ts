import { MyLog } from '../../core/MyLog'
import { guard } from '../../engine/faults'
import { isSafeWebAddress } from '../channel/webAddress'
import { md5 } from './md5'

/** The phone's file system, as the shell provides it. Paths are absolute; those of folders end in a slash. */
export interface FileStore {
  readonly writablePath: string
  /** The folders in which the client's files are searched, in this order. */
  searchPaths: string[]
  exists(path: string): boolean
  makeFolder(path: string): void
  read(path: string): Uint8Array
  /** Writes a file, and creates its folders if necessary. */
  write(path: string, bytes: Uint8Array): void
  move(from: string, to: string): void
  remove(path: string): void
}

/** The folder on the phone with the files of updates. */
export const UPDATE_FOLDER = 'daver-remote-asset'

interface ManifestFile {
  size: number
  md5: string
}

/** The files of a version, and the addresses at which newer versions are announced. */
interface Manifest {
  packageUrl: string
  remoteManifestUrl: string
  remoteVersionUrl: string
  version: string
  assets: Record<string, ManifestFile>
  searchPaths: string[]
}

export enum UpdateEvent {
  noLocalManifest,
  manifestNotLoaded,
  manifestNotParsed,
  alreadyUpToDate,
  newVersion,
  progress,
  finished,
  /** The new version couldn't be installed. */
  failed,
  /** A file couldn't be downloaded or stored. The others are still downloaded while somebody listens. */
  fileFailed,
}

export interface Report {
  event: UpdateEvent
  message?: string
  /** The name of the file that failed. */
  assetId?: string
  loadedBytes?: number
  totalBytes?: number
}

/** The number of parallel downloads. */
const AT_ONCE = 6
/** Ms after which the download of a manifest, and of a file, counts as failed. */
const PATIENCE = 15_000
const FILE_PATIENCE = 180_000
const decoder = new TextDecoder()
const encoder = new TextEncoder()

/** Whether a relative path stays inside its folder. */
export function isSafeName(name: string): boolean {
  return (
    /^[^/\\:\0]+(\/[^/\\:\0]+)*$/.test(name) && !name.split('/').some(part => part === '.' || part === '..')
  )
}

/** The path of a file in a folder. Throws an error if the name leads out of the folder. */
function within(folder: string, name: string): string {
  if (!isSafeName(name)) throw new Error(`no file of an update: ${name}`)
  return folder + name
}

const isFile = (file: ManifestFile): boolean => file.size >= 0 && typeof file.md5 === 'string'

/** Parses a manifest. Returns null if it is invalid, or contains a path outside its folder. */
export function readManifest(text: string): Manifest | null {
  try {
    const manifest = JSON.parse(text) as Partial<Manifest>
    if (!manifest || typeof manifest.version !== 'string') return null
    const assets = Object.entries(manifest.assets ?? {})
    const paths = manifest.searchPaths ?? []
    if (![...assets.map(([name]) => name), ...paths.map(path => path.replace(/\/$/, ''))].every(isSafeName))
      return null
    if (!assets.every(([, file]) => isFile(file))) return null
    return {
      packageUrl: String(manifest.packageUrl ?? '').replace(/\/*$/, '/'),
      remoteManifestUrl: String(manifest.remoteManifestUrl ?? ''),
      remoteVersionUrl: String(manifest.remoteVersionUrl ?? ''),
      version: manifest.version,
      assets: Object.fromEntries(assets),
      searchPaths: paths,
    }
  } catch {
    return null
  }
}

/**
 * Updates the files of an installed client. It downloads them to a temporary folder, and moves them to their place when
 * all are complete. So an interrupted update changes nothing, and the next one continues it.
 */
export class AssetsManager {
  /** Replaced by tests. */
  static fetch = (address: string, patience = PATIENCE): Promise<Response> =>
    fetch(address, { cache: 'no-store', signal: AbortSignal.timeout(patience) })

  localManifest: Manifest | null = null
  remoteManifest: Manifest | null = null
  onEvent: ((report: Report) => void) | null = null
  /** Checks a downloaded file against the manifest. */
  verify = (bytes: Uint8Array, file: ManifestFile): boolean => md5(bytes) === file.md5.toLowerCase()

  readonly #files: FileStore
  readonly #storage: string
  readonly #temp: string
  /** Compares two versions; the result is negative if the second one is newer. */
  readonly #compare: (a: string, b: string) => number

  constructor(files: FileStore, storagePath: string, compare: (a: string, b: string) => number) {
    this.#files = files
    this.#storage = `${storagePath}/`
    this.#temp = `${storagePath}_temp/`
    this.#compare = compare
  }

  #tell(event: UpdateEvent, details: Omit<Report, 'event'> = {}): void {
    guard(() => this.onEvent?.({ event, ...details }))
  }

  /** Reads the manifest of the installed version: that of the installer, or that of a later update. */
  loadLocalManifest(installerManifest: string): void {
    const packaged = readManifest(installerManifest)
    const path = `${this.#storage}project.manifest`
    const stored = this.#files.exists(path) ? readManifest(decoder.decode(this.#files.read(path))) : null
    const isLater = stored && (!packaged || this.#compare(packaged.version, stored.version) < 0)
    this.localManifest = isLater ? stored : packaged
  }

  /** The folders with the files of an update. */
  get searchPaths(): string[] {
    const paths = this.localManifest?.searchPaths ?? []
    return [this.#storage, ...paths.map(path => this.#storage + path)]
  }

  /** Checks for a newer version, and reports the result. */
  async check(): Promise<void> {
    const local = this.localManifest
    if (!local) return this.#tell(UpdateEvent.noLocalManifest)
    // this manifest is short: it names the version, but no files
    const newest = await this.#manifest(local.remoteVersionUrl)
    if (!newest) return
    if (this.#compare(local.version, newest.version) >= 0) return this.#tell(UpdateEvent.alreadyUpToDate)
    const whole = await this.#manifest(local.remoteManifestUrl)
    if (!whole) return
    this.remoteManifest = whole
    this.#tell(UpdateEvent.newVersion)
  }

  async #manifest(address: string): Promise<Manifest | null> {
    const bytes = await load(address, PATIENCE)
    if (!bytes) {
      this.#tell(UpdateEvent.manifestNotLoaded)
      return null
    }
    const manifest = readManifest(decoder.decode(bytes))
    if (!manifest) this.#tell(UpdateEvent.manifestNotParsed)
    return manifest
  }

  /** The files of the new version that must be downloaded. */
  #missing(): [name: string, file: ManifestFile][] {
    const have = this.localManifest?.assets ?? {}
    return Object.entries(this.remoteManifest?.assets ?? {}).filter(
      ([name, file]) => !Object.hasOwn(have, name) || have[name]?.md5 !== file.md5,
    )
  }
  get totalBytes(): number {
    return this.#missing().reduce((sum, [, file]) => sum + file.size, 0)
  }

  /** Downloads and installs the new version. */
  async update(): Promise<void> {
    const remote = this.remoteManifest
    if (!remote) return
    const missing = this.#missing()
    const { totalBytes } = this
    const waiting = [...missing]
    let loadedBytes = 0
    let failed = 0
    const worker = async () => {
      // a caller that stops listening ends the update
      for (let next = waiting.shift(); next && this.onEvent; next = waiting.shift()) {
        const [name, file] = next
        if (await this.#take(remote.packageUrl, name, file)) {
          loadedBytes += file.size
          this.#tell(UpdateEvent.progress, { loadedBytes, totalBytes })
        } else {
          failed++
          this.#tell(UpdateEvent.fileFailed, { assetId: name, message: name })
        }
      }
    }
    await Promise.all(Array.from({ length: AT_ONCE }, worker))
    // the caller gives up after a failed file
    if (!this.onEvent) return
    if (failed) this.#tell(UpdateEvent.failed, { message: `${failed}` })
    else this.#finish(remote, missing)
  }

  /** Downloads a file, unless an earlier attempt has done so. Returns whether it is complete. */
  async #take(root: string, name: string, file: ManifestFile): Promise<boolean> {
    const files = this.#files
    try {
      const path = within(this.#temp, name)
      if (files.exists(path) && this.verify(files.read(path), file)) return true
      const bytes = await load(root + name.split('/').map(encodeURIComponent).join('/'), FILE_PATIENCE)
      if (!bytes || !this.verify(bytes, file)) return false
      files.write(path, bytes)
      return true
    } catch (error) {
      // for example if the disk is full
      MyLog.error(error)
      return false
    }
  }

  #finish(remote: Manifest, missing: readonly [string, ManifestFile][]): void {
    try {
      for (const [name] of missing) this.#files.move(within(this.#temp, name), within(this.#storage, name))
      this.#files.write(`${this.#storage}project.manifest`, encoder.encode(JSON.stringify(remote)))
    } catch (error) {
      this.#tell(UpdateEvent.failed, { message: String(error) })
      return
    }
    this.localManifest = remote
    this.#tell(UpdateEvent.finished)
  }

  /** Deletes an incomplete file. */
  dropPartial(name: string): void {
    const path = within(this.#temp, name)
    if (this.#files.exists(path)) this.#files.remove(path)
  }
}

/** Downloads a file. Returns null if that fails, or if the address isn't safe. */
async function load(address: string, patience: number): Promise<Uint8Array | null> {
  if (!isSafeWebAddress(address)) return null
  try {
    const reply = await AssetsManager.fetch(address, patience)
    return reply.ok ? new Uint8Array(await reply.arrayBuffer()) : null
  } catch {
    return null
  }
}
