// How the editions of the game differ, where that changes what the server does for their players.
import { readFileSync } from 'node:fs'
import type { EditionConfig, EditionSwitch } from '../../src/platform/channel/editions'
import type { Player } from '../world/Player'

const file = new URL('../../public/editions.json', import.meta.url)
export const editions: EditionConfig = JSON.parse(readFileSync(file, 'utf8'))

/** Whether a small behaviour holds for the edition that the player has before it. */
export const isIn = ({ link }: Player, of: EditionSwitch): boolean =>
  link !== undefined &&
  ((of === 'isDrovan' && link.isDrovan) || (editions.switches[of]?.includes(link.edition) ?? false))
