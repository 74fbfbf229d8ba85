import type { ZoneServer } from '../channel/editions'
import { ServerManager } from './ServerManager'

/** Maintenance, new, much played, full. */
const labels = ['维护', '新服', '火爆', '拥挤']
const NEW = 1
const BUSY = 2

/** How a server shows in the lists: the newest one counts as new even while many play there. */
export function serverState(server: Partial<ZoneServer>): {
  label: string
  state: number
  isNewest: boolean
} {
  const { index } = server
  const status = Number(server.status) || 0
  const isNewest = status === BUSY && index === ServerManager.getInstance().newSid
  const state = isNewest ? NEW : status
  return { label: labels[state] ?? '', state, isNewest }
}

export const serverName = ({ alias, index }: Partial<ZoneServer>): string => alias || `${index}服`
