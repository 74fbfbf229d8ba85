// The way by which an installed game brings itself up to date: a manifest of what was shipped, and a folder with
// the files of the newest version. That folder holds the page as it was built last.
import { createHash } from 'node:crypto'
import { readdirSync, readFileSync, statSync } from 'node:fs'
import { join, sep } from 'node:path'
import type { Game } from '../Game'

/** What is installed from a shop. */
export const FIRST_VERSION = '1.0.0'

interface Manifest {
  packageUrl: string
  remoteManifestUrl: string
  remoteVersionUrl: string
  version: string
  assets?: Record<string, { size: number; md5: string }>
  searchPaths: string[]
}

/** By server index, the number that tells a client whether to look for an update. */
export function serverVersions(game: Game): Record<number, number> {
  const [major = 0, minor = 0, patch = 0] = game.store.kept.clientVersion.split('.').map(Number)
  return { [game.server.index]: (major * 100 + minor) * 100 + patch }
}

/** The version files at a path, or the path of the page under which a file of the update lies. */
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

/** What was worked out of each file, and the time of the file then: nobody else can be served meanwhile. */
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
