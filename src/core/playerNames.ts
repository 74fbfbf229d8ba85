import { GameAPI } from './GameAPI'

/**
 * Names arrive as a server prefix, a dot and the name. Players of one's own server are shown by their bare name,
 * those of others with the tag of their server.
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

export const getRealName2 = (name: string | null | undefined): string => name?.split('_')[1] ?? name ?? ''
