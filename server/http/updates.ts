// Updates for installed clients: manifests of the installed and the newest version, and the files of the newest one,
// which are those of the built page.
import { createHash } from 'node:crypto'
import { readdirSync, readFileSync, statSync } from 'node:fs'
import { join, sep } from 'node:path'
import type { Game } from '../Game'

/** The version that is installed from an app store. */
export const FIRST_VERSION = '1.0.0'

interface Manifest {
  packageUrl: string
  remoteManifestUrl: string
  remoteVersionUrl: string
  version: string
  assets?: Record<string, { size: number; md5: string }>
  searchPaths: string[]
}

/** The newest version as a number (10203 for 1.2.3), by server index. Clients compare it with their own. */
export function serverVersions(game: Game): Record<number, number> {
  const [major = 0, minor = 0, patch = 0] = game.store.kept.clientVersion.split('.').map(Number)
  return { [game.server.index]: (major * 100 + minor) * 100 + patch }
}

/** The answer to a request for an update: a version file or a manifest, or the path of the built page's file. */
export function update(game: Game, path: string, origin: string, page: string): object | string | undefined {
  const { clientVersion } = game.store.kept
  const url = `${origin}/update/`
  const folder = `${url}${clientVersion}/`
  const manifest = (version: string): Manifest => ({
    packageUrl: folder,
    remoteManifestUrl: `${folder}project.manifest`,
    remoteVersionUrl: `${folder}version.manifest`,
    version,
    searchPaths: [],
  })
  const installed =
    /^\/(?:lorecrest_p3\/native_version|version)\/[\w-]*\/(gameVersion\.json|project\.manifest)$/
  const wanted = installed.exec(path)?.[1]
  if (wanted === 'gameVersion.json') return { url, filename: clientVersion }
  if (wanted) return { ...manifest(FIRST_VERSION), assets: {} }

  if (!path.startsWith(`/update/${clientVersion}/`)) return undefined
  const file = path.slice(`/update/${clientVersion}/`.length)
  if (file === 'version.manifest') return manifest(clientVersion)
  if (file === 'project.manifest') return { ...manifest(clientVersion), assets: assetsIn(page) }
  return `/${file}`
}

/** Cached checksums with the time and size of each file, because computing them blocks the server. */
const sums = new Map<string, { time: number; size: number; md5: string }>()

function assetsIn(folder: string): Manifest['assets'] {
  const assets: Manifest['assets'] = {}
  for (const file of readdirSync(folder, { recursive: true, encoding: 'utf8' })) {
    const path = join(folder, file)
    const stat = statSync(path)
    if (!stat.isFile()) continue
    const { size, mtimeMs: time } = stat
    let sum = sums.get(path)
    if (sum?.time !== time || sum.size !== size) {
      sum = { time, size, md5: createHash('md5').update(readFileSync(path)).digest('hex') }
      sums.set(path, sum)
    }
    assets[file.replaceAll(sep, '/')] = { size, md5: sum.md5 }
  }
  return assets
}
