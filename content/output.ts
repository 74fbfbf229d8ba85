// The results of the content build in `dist/res/`, the root from which the client loads them.
//
//   dist/res/bunderver.ver                 the version of all bundles
//   dist/res/BundleData/index.json         { version, files: { "mapdata/1001": "mapdata/1001.3fa9c1d2.bin" } }
//   dist/res/BundleData/mapdata/1001....   file names contain a hash, so caches can keep the files for ever
//   dist/res/map/1001/r1_c1.jpg            single images, which the client loads by their path
//
// `content/build.ts` runs every step in `content/steps/`; a step is `export default async (out: Output) => {}`.
// A step that also exports `inputs` (files and folders, from the project's root) runs only if one of them or
// the step itself has changed. Other steps run every time.
import { createHash } from 'node:crypto'

export const bundleNames = ['BundleData', 'BundleImages', 'ModelBundle'] as const
export type BundleName = (typeof bundleNames)[number]

export interface Output {
  /** Adds a file to a bundle under the path by which the client asks for it. */
  add(bundle: BundleName, path: string, bytes: Uint8Array, extension?: string): void
  /** Writes a single file below `dist/res/`. */
  file(path: string, bytes: Uint8Array): void
}

/** The hash of a file's content, as file names have it. */
export const hash = (data: string | Uint8Array): string =>
  createHash('sha256').update(data).digest('hex').slice(0, 8)

export type Step = (out: Output) => void | Promise<void>
