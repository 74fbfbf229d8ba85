import { readdirSync } from 'node:fs'
import type { Bounds } from './bounds'
import type { Feature, MessageId } from './feature'

export type Handler = (who: unknown, body: unknown) => unknown

/** All features: what is in `server/features/`. */
export async function loadFeatures(): Promise<Features> {
  const folder = new URL('./features/', import.meta.url)
  const files = readdirSync(folder).filter(file => /^[^.]+\.ts$/.test(file))
  const modules = await Promise.all(
    files.map(file => import(/* @vite-ignore */ new URL(file, folder).href) as Promise<{ default: Feature }>),
  )
  return new Features(modules.map(module => module.default))
}

export class Features {
  readonly all: readonly Feature[]
  readonly requests: ReadonlyMap<number, Handler>
  readonly linkRequests: ReadonlyMap<number, Handler>
  readonly bounds: ReadonlyMap<number, Bounds>

  constructor(all: readonly Feature[]) {
    this.all = all
    this.requests = join(all, 'requests')
    this.linkRequests = join(all, 'linkRequests')
    this.bounds = join(all, 'bounds')
    for (const id of this.requests.keys())
      if (this.linkRequests.has(id)) throw new Error(`request ${id} is answered by two features`)
  }
}

function join<T>(all: readonly Feature[], kind: 'requests' | 'linkRequests' | 'bounds'): Map<number, T> {
  const joined = new Map<number, T>()
  for (const feature of all)
    for (const [key, part] of Object.entries(feature[kind] ?? {})) {
      const id = Number(key) as MessageId
      if (joined.has(id)) throw new Error(`request ${id} is answered by two features`)
      joined.set(id, part as T)
    }
  return joined
}
