// Who hears what somebody says in a channel.
import { encodeReply } from '../protocol/codec'
import { buildReply } from '../protocol/frames'
import { ProtoId } from '../protocol/ids'
import { CHANNEL_TAG } from '../src/config/enums'
import { Refusal } from './Refusal'
import type { Player } from './world/Player'

/** Those who hear a speaker in a channel; refuses who has no place in it. */
type Circle = (speaker: Player) => Iterable<Player>

const everybody: Circle = ({ game }) => game.players.values()

/** Teams and guilds put their own in the place of the refusals. */
export const circles: Partial<Record<number, Circle>> = {
  [CHANNEL_TAG.CURRENT]: speaker => speaker.audience,
  [CHANNEL_TAG.WORLD]: everybody,
  [CHANNEL_TAG.GROUP]: () => {
    throw new Refusal('e_team_none')
  },
  [CHANNEL_TAG.GUILD]: () => {
    throw new Refusal('e_family_none')
  },
  [CHANNEL_TAG.CROSS_SERVER]: speaker => {
    if (!speaker.isAbroad) throw new Refusal('e_chat_abroad')
    return [...everybody(speaker)].filter(player => player.isAbroad)
  },
}

/** Those who don't want to hear somebody; the block lists put themselves in its place. */
export const deaf = { to: (_listener: Player, _speaker: Player): boolean => false }

/** Says something to a channel, or with `to` to one player, who may be one whom the server plays. */
export function say(speaker: Player, type: CHANNEL_TAG, msg: string, to?: Player): void {
  const hearers = to ? [speaker, to] : circles[type]?.(speaker)
  if (!hearers) throw new Refusal('e_fail')
  const { id, fullName, lv, role, game } = speaker
  const frame = buildReply({
    id: ProtoId.S_402,
    body: encodeReply(ProtoId.S_402, {
      ...{ type, msg, chrId: id, name: fullName, serverId: game.server.id },
      ...{ lv, vocation: role.job, sex: role.sex, time: game.date() },
      ...(to && { id: to.id, targetName: to.fullName }),
    }),
  })
  for (const hearer of new Set(hearers)) if (!deaf.to(hearer, speaker)) hearer.sendFrame(frame)
}
