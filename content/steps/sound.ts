// Copies music and sounds, which `content/sound/make.ts` has recorded before.
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Output } from '../output'

export const inputs = ['content/sound/files']

const files = join(import.meta.dirname, '../sound/files')

export default function packSounds(out: Output): void {
  for (const name of readdirSync(files)) out.file(`sound/${name}`, readFileSync(join(files, name)))
}
