import { readdirSync, readFileSync } from 'node:fs'
import { resolve } from 'node:path'
import type { ATT } from '../src/config/ATT'
import { rooms } from '../src/config/rooms'
import type { Bounds } from './base/bounds'
import type { Role } from './base/Role'
import type { Feature } from './feature'

type Handler = (who: unknown, body: unknown) => unknown

/** Loads all files below `server/` whose default export is a `feature(...)`, in the order of the rooms. */
export async function loadFeatures(): Promise<Features> {
  const files = readdirSync(import.meta.dirname, { recursive: true, encoding: 'utf8' })
    // tests and fixtures have a second dot in their names
    .filter(file => /^[^.]+\.ts$/.test(file) && isFeature(resolve(import.meta.dirname, file)))
    .map(file => file.replaceAll('\\', '/'))
    .sort((a, b) => roomOf(a) - roomOf(b) || (a < b ? -1 : 1))
  const modules = await Promise.all(
    files.map(file => import(/* @vite-ignore */ new URL(file, import.meta.url).href)),
  )
  return new Features(modules.map((module: { default: Feature }) => module.default))
}
const isFeature = (file: string): boolean => /^export default feature\(/m.test(readFileSync(file, 'utf8'))
const roomOf = (file: string): number => rooms.indexOf(file.split('/')[0] ?? '')

/** All features with their merged handlers. */
export class Features {
  readonly all: readonly Feature[]
  /** The handlers of requests from players in the world, by id. */
  readonly requests: ReadonlyMap<number, Handler>
  /** The handlers of requests from connections, whether or not they have a player in the world, by id. */
  readonly linkRequests: ReadonlyMap<number, Handler>
  /** The size limits for requests that are larger than usual, by id. */
  readonly bounds: ReadonlyMap<number, Bounds>
  readonly attributes: ReadonlyMap<ATT, (role: Role) => number>
  /** Caches `withPart`, since some hooks run ten times a second for each player and few features have them. */
  readonly #byPart = new Map<keyof Feature, readonly Feature[]>()

  constructor(features: readonly Feature[]) {
    const all = features.flatMap(feature => [...(feature.parts ?? []), feature])
    this.all = all
    this.attributes = join(all, 'attributes')
    this.requests = join(all, 'requests')
    this.linkRequests = join(all, 'linkRequests')
    this.bounds = join(all, 'bounds')
    for (const id of this.requests.keys())
      if (this.linkRequests.has(id)) throw new Error(`request ${id} is answered by two features`)
  }

  /** The features that have a certain hook or part. */
  withPart(part: keyof Feature): readonly Feature[] {
    let features = this.#byPart.get(part)
    if (!features) {
      features = this.all.filter(feature => feature[part])
      this.#byPart.set(part, features)
    }
    return features
  }
}

/** The parts of a feature that are objects by number. */
type Numbered = 'requests' | 'linkRequests' | 'bounds' | 'attributes'
/** Merges such a part of all features. Two features can't use the same number. */
function join<T>(all: readonly Feature[], kind: Numbered): Map<number, T> {
  const joined = new Map<number, T>()
  for (const feature of all)
    for (const [key, part] of Object.entries(feature[kind] ?? {})) {
      const id = Number(key)
      if (joined.has(id)) throw new Error(`two features have ${id} among their ${kind}`)
      joined.set(id, part as T)
    }
  return joined
}
