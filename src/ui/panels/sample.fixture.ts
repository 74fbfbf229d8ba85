// A sample game for tests without a server, in which every window has something to show.
import { vi } from 'vitest'
import { encodeReply } from '../../../protocol/codec'
import { fields } from '../../../protocol/gen/tables'
import { type MessageName, replyOf } from '../../../protocol/maps'
import type { TableName } from '../../config/DataConst'
import { DataManager } from '../../config/DataManager'
import { JOB } from '../../config/enums'
import type { Entries } from '../../config/tableFile'
import type { Row } from '../../config/tables'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { NetManager } from '../../core/net/NetManager'
import { fillNow } from '../../engine/needs'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { vipManager } from '../../needs/vipManager'

/** The most levels of messages inside messages. */
const MAX_DEPTH = 3

/** Makes a sample message. Its lists have three entries, whose numbers and texts count from 1 to 3. */
function sample(type: MessageName, n = 1, depth = 0): Record<string, unknown> {
  /** The value of a field of a type: a sample message, or the number `i`, which becomes a text where one is needed. */
  const valued = (kind: string, i: number): unknown => {
    if (kind === 'bytes') return new Uint8Array()
    if (!(kind in fields)) return i
    return depth < MAX_DEPTH ? sample(kind as MessageName, i, depth + 1) : undefined
  }
  // each field is described by its number, name and type, with "*" after the type of a list
  const parts = fields[type] ? fields[type].split(',') : []
  return Object.fromEntries(
    parts.map(part => {
      const [, name = '', spec = ''] = part.split(' ')
      const kind = spec.replace('*', '')
      if (kind === spec) return [name, valued(kind, n)]
      return [name, [1, 2, 3].map(i => valued(kind, i)).filter(entry => entry !== undefined)]
    }),
  )
}

/**
 * Handles a sample message as if the server had sent it, by itself or as the answer to the request with this serial.
 */
export function receive(id: number, serial = 0): void {
  const type = replyOf(id)
  const body = type && encodeReply(id as never, sample(type) as never)
  const success = 0
  NetAPI.getInstance().dealMsg(id, serial, success, body)
}

/**
 * Loads the game's tables, creates a high-level player for whom everything is open, and answers all requests. Returns a
 * function that delivers the pending answers.
 */
export async function startSampleGame(): Promise<() => void> {
  const tables: [TableName, Entries<Row<TableName>>][] = await (await fetch('/tables.json')).json()
  for (const [name, entries] of tables) DataManager.setTable(name, entries)
  // imported here, because these rooms come after `ui`
  const { SelfData } = await import('../../world/player/SelfData')
  const { SysOpenManager } = await import('../../hud/systems/SysOpenManager')
  GameAPI.selfData = Object.assign(new SelfData(), { level: 200, job: JOB.FASHI })
  // rooms after `hud` ask the manager itself, the others ask through `needs/`
  vi.spyOn(SysOpenManager.prototype, 'isOpenById').mockReturnValue(true)
  fillNow(sysOpenManager, { isOpenById: () => true })
  fillNow(vipManager, { checkPermission: () => true })

  const requests: [id: number, serial: number][] = []
  vi.spyOn(NetManager.instance, 'sendPbMsg').mockImplementation((id, _body, serial = 0) => {
    requests.push([id, serial])
  })
  return () => {
    for (const [id, serial] of requests.splice(0)) receive(id, serial)
  }
}

/** The parameters with which a page of an activity is shown. */
export function paramsOf(page: string): unknown {
  const data = (['OpenSvrActiveCfg', 'OperaActiveCfg'] as const)
    .flatMap(table => [...(DataManager.getDatas(table) ?? [])])
    .find(({ viewId }) => viewId === page)
  return data && { data }
}
