// Game master commands that disturb a connection, to test how the client reacts.
import { encodeReply } from '../../protocol/codec'
import { buildReply } from '../../protocol/frames'
import { type Commands, numberIn } from '../base/gmCommand'

export default {
  cut: { hint: '断开连接', run: ({ link }) => link?.cut() },
  refuse: {
    hint: 'on / off，拒绝新的连接',
    run({ game }, state) {
      game.isRefusing = state === 'on'
    },
  },
  delay: {
    hint: '毫秒',
    run({ link }, time) {
      if (link) link.delay = Math.max(0, numberIn(time))
    },
  },
  error: {
    hint: '消息号 错误码，不写错误码则恢复',
    run({ game }, id, code) {
      if (code) game.errors.set(Number(id), Number(code))
      else game.errors.delete(Number(id))
    },
  },
  push: {
    hint: '消息号 {"字段":"..."}',
    run({ link }, id, body) {
      const message = Number(id)
      if (!Number.isInteger(message)) return '消息号无效'
      try {
        link?.sendFrame(
          buildReply({ id: message, body: body ? encodeReply(message, JSON.parse(body)) : undefined }),
        )
      } catch (error) {
        return String(error)
      }
      return undefined
    },
  },
} satisfies Commands
