import { existsSync } from 'node:fs'
import { join } from 'node:path'
import type { Figure } from './grounds/Ground'

const drawn = join(import.meta.dirname, 'figures')

/** The figure that is there, among those of its layer. */
export function figureOf(figure: Figure, layer = 'cloth'): number {
  if (typeof figure === 'number') return figure
  const [id, meanwhile] = figure
  return existsSync(join(drawn, layer, `${id}.webp`)) ? id : meanwhile
}
