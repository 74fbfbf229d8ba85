import { GameAPI } from './GameAPI'

/**
 * The name to show for a player. Names arrive with the channel and the server, such as "x_s7.风". Players of the same
 * server are shown by their bare name, others with their server: "s7.风".
 */
export function getRealName(name: string | null | undefined): string {
  const self = GameAPI.selfData
  if (!name || !self) return name ?? ''
  const [prefix = '', bare] = name.split('.')
  if (bare === undefined) return name
  if (prefix === self.preName) return bare
  const server = prefix.split('_')[1]?.replace('s', '')
  if (server === undefined) return name
  return server === String(self.serverId) ? bare : `s${server}.${bare}`
}

/** A player's name without the channel but always with the server: "x_s7.风" becomes "s7.风". */
export const getRealName2 = (name: string | null | undefined): string => name?.split('_')[1] ?? name ?? ''
