import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import type { ZoneServer } from '../channel/editions'
import { ServerManager } from './ServerManager'

/** Maintenance, room for more, much played, full. */
const labels = ['维护', '空闲', '火爆', '拥挤']
const QUIET = 1
const BUSY = 2
/** Ms for which a server is a new one. */
const NEW = 86_400_000

/** How a server shows in the lists: on its first day the newest one counts as new even while many play there. */
export function serverState(server: Partial<ZoneServer>): {
  label: string
  state: number
  isNewest: boolean
} {
  const { index, startTime } = server
  const status = Number(server.status) || 0
  // one that doesn't tell its age may be new
  const isNew = startTime === undefined || ServerTimeUtils.svrCurTime - startTime < NEW
  const isNewest = isNew && status === BUSY && index === ServerManager.getInstance().newSid
  const state = isNewest ? QUIET : status
  return { label: isNew && state === QUIET ? '新服' : (labels[state] ?? ''), state, isNewest }
}

export const serverName = ({ alias, index }: Partial<ZoneServer>): string => alias || `${index}服`
