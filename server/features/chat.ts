// What players say to each other: how much, how often, and what they have said before.
import { row } from '../../content/tables'
import type { ChatSend } from '../../protocol/codec'
import { ProtoId } from '../../protocol/ids'
import { CHANNEL_TAG, CHAT_CONST } from '../../src/config/enums'
import { GOTO, ITEM, readPlace, readThing, writePlace, writeThing } from '../../src/social/chat/links'
import { feature } from '../feature'
import type { Game } from '../Game'
import { chatter, hear } from '../gossip'
import { Pace } from '../Pace'
import { Refusal } from '../Refusal'
import { say } from '../speech'
import { findPlayer } from '../world/people'
import type { Player } from '../world/Player'

interface Words {
  from: string
  msg: string
  time: number
}
declare module '../Role' {
  interface Role {
    /** The latest that was said between it and others, by their ids; whom it talked with last stands last. */
    talks?: Record<string, Words[]>
    /** It may not speak before that date. */
    mutedUntil?: number
  }
}

/** So many lines at once after some silence, then one in so many seconds. */
const AT_ONCE = 4
const EVERY = 2.5
const KEPT_LINES = 40
const KEPT_PEOPLE = 30
const MUTED = 3_600_000
/** A link is longer than what somebody types. */
const LINK = { text: 300, entries: 20 }

const paces = new WeakMap<Player, Pace>()

export default feature({
  bounds: { [ProtoId.C_401]: LINK, [ProtoId.C_405]: LINK },
  requests: {
    [ProtoId.C_401]: (player, body) => speak(player, body),
    [ProtoId.C_405]: (player, body) => speak(player, { ...body, type: CHANNEL_TAG.GUILD }),
    [ProtoId.C_443]: ({ role }, { strValue: id }) => talkWith(role.talks?.[id], id),
    // there are no guilds
    [ProtoId.C_692]: () => ({}),

    /** Silences a player for an hour and withdraws what he said. */
    [ProtoId.C_919](player, { strValue: id }) {
      const role = player.game.store.kept.roles[id]
      if (!player.gm) throw new Refusal('e_right')
      if (!role) throw new Refusal('e_target')
      mute(player.game, id)
      return null
    },
  },
  second: chatter,
})

const talkWith = (words: readonly Words[] = [], id: string) => ({
  chrId: id,
  list: words.map(({ from, msg, time }) => ({ id: from, msg, time })),
})

function speak(player: Player, { type, msg, chrId }: ChatSend): null {
  const { game, role } = player
  if ((role.mutedUntil ?? 0) > game.date()) throw new Refusal('e_muted')
  const text = cleaned(player, msg)
  const to = type === CHANNEL_TAG.PRIVATE ? partner(player, chrId) : undefined
  let pace = paces.get(player)
  if (!pace) paces.set(player, (pace = new Pace(1 / EVERY, AT_ONCE, () => game.now())))
  if (!pace.take()) throw new Refusal('e_chat_pace')
  say(player, type, text, to)
  if (to) remember(player, to, text)
  hear(player, type, text, to)
  return null
}

/** A short text, or one link to what there is. */
function cleaned(player: Player, msg: string): string {
  const place = GOTO.exec(msg) && readPlace(GOTO.exec(msg)?.[1])
  const map = place && row('MapCfg', place.id)
  if (place && map) return writePlace(place, map.name, place.tag)
  const thing = ITEM.exec(msg) && readThing(ITEM.exec(msg)?.[1])
  const own = thing && player.role.items?.find(item => item.realId === thing.realId)
  if (thing && own) return writeThing(own, thing.tag)
  const text = msg.replace(/\p{C}/gu, '').trim()
  if (!text || place || thing) throw new Refusal('e_chat_empty')
  if (text.length > CHAT_CONST.CHAT_MAX_LEN) throw new Refusal('e_long')
  return text
}

function partner(player: Player, id: string): Player {
  if (id === player.id) throw new Refusal('e_self')
  const to = findPlayer(player.game, id)
  if (!to) throw new Refusal('e_offline')
  return to
}

/** Both keep it. Whom the server plays has another name after the next start. */
function remember(player: Player, to: Player, msg: string): void {
  if (to.isBot) return
  const words = { from: player.id, msg, time: player.game.date() }
  for (const [{ role }, other] of [
    [player, to],
    [to, player],
  ] as const) {
    const { [other.id]: before = [], ...others } = role.talks ?? {}
    const kept = Object.entries(others).slice(1 - KEPT_PEOPLE)
    role.talks = { ...Object.fromEntries(kept), [other.id]: [...before, words].slice(-KEPT_LINES) }
  }
}

/** For an hour, or so many ms; 0 lets him speak again. */
export function mute(game: Game, id: string, time = MUTED): void {
  const role = game.store.kept.roles[id]
  if (!role) return
  role.mutedUntil = game.date() + time
  if (time) for (const player of game.players.values()) player.send(ProtoId.S_404, { strValue: id })
}
