import { afterAll, beforeAll } from 'vitest'
import { type Body, decodeReply, encodeReply, type ReplyOf } from '../../protocol/codec'
import type { ProtoId } from '../../protocol/ids'
import { EventUtils } from './EventUtils'
import type { Feature } from './feature'
import { features } from './features'

/** Adds features for the tests of this file. */
export function useFeatures(...list: Feature[]): void {
  beforeAll(() => features.add(...list))
  afterAll(() => features.reset())
}

/** Handles a message as if the server had sent it. Fields that the body leaves out have their neutral value. */
export function receive<I extends ProtoId>(id: I, body?: Body<ReplyOf<I>>, result = 0): void {
  const message = body && decodeReply(id, encodeReply(id, body))
  const handler = features.handler(id)
  if (handler) handler(result, message)
  else EventUtils.instance.emit(id as number, result, message, undefined)
}
