// Invitation codes (邀请码): some days after the opening, creating a character can require the code of another player.
import { createHash } from 'node:crypto'
import { ProtoId } from '../../protocol/ids'
import { Refusal } from '../base/Refusal'
import type { Role } from '../base/Role'
import { feature } from '../feature'
import type { Game } from '../Game'
import { openDay } from '../world/calendar'
import { needSystem } from '../world/rules'
import { normalCode } from './gifts'

declare module '../disk/Store' {
  interface Kept {
    /** The last day of the server on which no code is needed. If it is missing, none is ever needed. */
    inviteAfter?: number
  }
}

/** The result for a wrong code. `ErrorCfg` has no text for it, because the window shows its own. */
const WRONG_CODE = -1

/** The code of each character, cached because checking a code compares it with all of them. */
const codes = new WeakMap<Role, string>()

function invitationCodeOf(role: Role): string {
  const known = codes.get(role)
  if (known) return known
  const digest = createHash('sha256').update(`${role.id} ${role.created}`).digest('hex')
  const code = digest.slice(0, 8).toUpperCase()
  codes.set(role, code)
  return code
}

function isCode(game: Game, text: string): boolean {
  const code = normalCode(text)
  return Object.values(game.store.kept.roles).some(role => invitationCodeOf(role) === code)
}

/** Whether a character can be created today with that code. */
export function isInvited(game: Game, code: string): boolean {
  const { inviteAfter } = game.store.kept
  const isFree = inviteAfter === undefined || openDay(game) <= inviteAfter
  return isFree || isCode(game, code)
}

export default feature({
  linkRequests: {
    // checks a code, before the character is created
    [ProtoId.C_786]({ game }, { code }) {
      if (!isCode(game, code)) throw new Refusal(WRONG_CODE)
      return null
    },
  },
  requests: {
    // the player's own code
    [ProtoId.C_784](player) {
      needSystem(player, 'so_yaoqing')
      return { code: invitationCodeOf(player.role) }
    },
  },
})
