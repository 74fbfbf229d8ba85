// A server that answers whatever a window asks, with lists of three.
import { vi } from 'vitest'
import { encodeReply } from '../../../protocol/codec'
import { fields } from '../../../protocol/gen/tables'
import { type MessageName, replyOf } from '../../../protocol/maps'
import { NetAPI } from '../../core/net/NetAPI'
import { NetManager } from '../../core/net/NetManager'

const DEEPEST = 3

/** Numbers and texts count the entries from 1. */
function sample(type: MessageName, n = 1, depth = 0): Record<string, unknown> {
  const parts = fields[type] ? fields[type].split(',') : []
  return Object.fromEntries(
    parts.map(part => {
      const [, name = '', spec = ''] = part.split(' ')
      const kind = spec.replace('*', '')
      const one = (i: number): unknown => {
        if (kind === 'bytes') return new Uint8Array()
        if (kind in fields) return depth < DEEPEST ? sample(kind as MessageName, i, depth + 1) : undefined
        return i
      }
      return [name, kind === spec ? one(n) : [1, 2, 3].map(one).filter(entry => entry !== undefined)]
    }),
  )
}

/** Hands back what lets all answers come that are on their way. */
export function answerAll(): () => void {
  const asked: [id: number, serial: number][] = []
  vi.spyOn(NetManager.instance, 'sendPbMsg').mockImplementation((id, _body, serial = 0) => {
    asked.push([id, serial])
  })
  return () => {
    for (const [id, serial] of asked.splice(0)) {
      const type = replyOf(id)
      const body = type && encodeReply(id as never, sample(type) as never)
      NetAPI.getInstance().dealMsg(id, serial, 0, body ?? undefined)
    }
  }
}
