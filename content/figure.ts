import { existsSync } from 'node:fs'
import { join } from 'node:path'
import type { Figure } from './grounds/Ground'

const drawn = join(import.meta.dirname, 'figures/cloth')

/** The figure that is there. */
export function figureOf(figure: Figure): number {
  if (typeof figure === 'number') return figure
  const [id, meanwhile] = figure
  return existsSync(join(drawn, `${id}.webp`)) ? id : meanwhile
}
