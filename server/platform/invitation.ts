// On a server that has been open for some days, making a character may need the code of somebody there.
import { createHash } from 'node:crypto'
import { ProtoId } from '../../protocol/ids'
import { Refusal } from '../base/Refusal'
import type { Role } from '../base/Role'
import { feature } from '../feature'
import type { Game } from '../Game'
import { openDay } from '../world/calendar'
import { needSystem } from '../world/rules'
import { plain } from './gifts'

declare module '../disk/Store' {
  interface Kept {
    /** The last day, counted from the opening, on which no code is needed; without it none ever is. */
    inviteAfter?: number
  }
}

/** Anybody can ask whether a code is one, which compares it with all there are. */
const codes = new WeakMap<Role, string>()

function codeOf(role: Role): string {
  const known = codes.get(role)
  if (known) return known
  const digest = createHash('sha256').update(`${role.id} ${role.created}`).digest('hex')
  const code = digest.slice(0, 8).toUpperCase()
  codes.set(role, code)
  return code
}

function isCode(game: Game, text: string): boolean {
  const code = plain(text)
  return Object.values(game.store.kept.roles).some(role => codeOf(role) === code)
}

/** Whether a character may be made today with what was given as a code. */
export function isInvited(game: Game, code: string): boolean {
  const { inviteAfter } = game.store.kept
  const isFree = inviteAfter === undefined || openDay(game) <= inviteAfter
  return isFree || isCode(game, code)
}

export default feature({
  linkRequests: {
    [ProtoId.C_786]({ game }, { code }) {
      if (!isCode(game, code)) throw new Refusal(-1)
      return null
    },
  },
  requests: {
    [ProtoId.C_784](player) {
      needSystem(player, 'so_yaoqing')
      return { code: codeOf(player.role) }
    },
  },
})
