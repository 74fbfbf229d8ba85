// The message for each id, from the client (requests) and from the server (replies).
import { type fields, replyIds, requestIds } from './gen/tables'

/** The name of a message. */
export type MessageName = keyof typeof fields

function byId(ids: Record<string, string>): Map<number, MessageName> {
  const map = new Map<number, MessageName>()
  for (const [name, list] of Object.entries(ids))
    for (const id of list.split(',')) map.set(Number(id), name as MessageName)
  return map
}

export const requests: ReadonlyMap<number, MessageName> = byId(requestIds)
export const replies: ReadonlyMap<number, MessageName> = byId(replyIds)

/** The message that is the body of a request; `undefined` if its id has none. */
export const requestOf = (id: number): MessageName | undefined => requests.get(id)
/** The message that is the body of a reply; `undefined` if its id has none. */
export const replyOf = (id: number): MessageName | undefined => replies.get(id)
