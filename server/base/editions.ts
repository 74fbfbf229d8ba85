// The editions of the game (`public/editions.json`), as far as the server treats their players differently.
import { readFileSync } from 'node:fs'
import type { EditionConfig, EditionSwitch } from '../../src/platform/channel/editions'
import type { Player } from '../world/Player'

const file = new URL('../../public/editions.json', import.meta.url)
export const editions: EditionConfig = JSON.parse(readFileSync(file, 'utf8'))

/**
 * Whether a switch is on in the edition that the player uses. `isDrovan`, with which players walk faster, can also be
 * turned on in the address of the page, in any edition. The server knows that only from the client.
 */
export const hasEditionSwitch = ({ link }: Player, name: EditionSwitch): boolean =>
  link !== undefined &&
  ((name === 'isDrovan' && link.isDrovan) || (editions.switches[name]?.includes(link.edition) ?? false))
