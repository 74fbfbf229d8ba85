// Mails from the game to its players, with things in them. They wait for whoever is away.
import { coins } from '../../content/progression'
import { ProtoId } from '../../protocol/ids'
import { COST_MONEY_TYPE } from '../../src/config/enums'
import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { giveAll, hasRoomFor, needRoomFor, type Piece, putIn, type Share, shareOf, thingOf } from '../bag'
import { feature } from '../feature'
import type { Game } from '../Game'
import { isHere } from '../people'
import { Refusal } from '../Refusal'
import type { Role } from '../Role'
import type { Player } from '../world/Player'
import { isOpen, needSystem } from '../world/rules'

const SYSTEM = 'so_mail'
/** What is beyond goes, the oldest first, but nothing that still holds something. */
const MOST = 100

interface Mail {
  id: string
  title: string
  text: string
  /** A date. */
  time: number
  read?: true
  /** What is still in it. */
  things?: readonly Share[]
  pieces?: readonly Piece[]
}
declare module '../Role' {
  interface Role {
    mails?: Mail[]
    lastMail?: number
    /** It has been told that mails come. */
    hasMailbox?: true
  }
}

/** A row of `MailCfg` with the values of its placeholders from p{1} on, or a text as it is. */
type Text = string | readonly [row: string, ...values: (string | number)[]]
export interface Letter {
  title: string
  text: Text
  things?: readonly Share[]
  /** Things that somebody had already, as they are. */
  pieces?: readonly Piece[]
}

/** Whoever it is for reads it now, or after the next login. Nobody hears of a character that isn't there. */
export function sendMail(
  game: Game,
  roleId: string,
  { title, text, things = [], pieces = [] }: Letter,
): void {
  const role = game.store.kept.roles[roleId]
  if (!role) return
  role.lastMail = (role.lastMail ?? 0) + 1
  const mail: Mail = { id: String(role.lastMail), title, text: written(text), time: game.date() }
  const all = new Map<string, number>()
  for (const [thing, count] of things) all.set(thing, (all.get(thing) ?? 0) + count)
  if (all.size) mail.things = [...all]
  if (pieces.length) mail.pieces = pieces
  role.mails = tidy([mail, ...(role.mails ?? [])])
  const player = game.players.get(roleId)
  if (player) announce(player)
}

/** What is in the letter, at once; whoever is away or has no room for it gets the letter. */
export function deliver(player: Player, letter: Letter): void {
  if (isHere(player) && hasRoomFor(player, sharesOf(letter))) unpack(player, letter)
  else sendMail(player.game, player.id, letter)
}

type Content = Pick<Letter, 'things' | 'pieces'>
const isFull = ({ things, pieces }: Content): boolean => things !== undefined || pieces !== undefined
const sharesOf = ({ things = [], pieces = [] }: Content): Share[] => [...things, ...pieces.map(shareOf)]

/** All of it, or nothing when the bag lacks the room. */
function unpack(player: Player, content: Content): void {
  needRoomFor(player, sharesOf(content))
  giveAll(player, content.things ?? [])
  if (content.pieces) putIn(player, content.pieces)
}

/** Values can't be taken for more than one. */
const written = (text: Text): string =>
  typeof text === 'string'
    ? text
    : text.map((part, i) => (i ? `${i}#${String(part).replace(/[,#]/g, ' ')}` : part)).join(',')

function tidy(mails: Mail[]): Mail[] {
  let beyond = mails.length - MOST
  return beyond > 0
    ? mails
        .reverse()
        .filter(mail => isFull(mail) || beyond-- <= 0)
        .reverse()
    : mails
}

/** It holds so many letters with something in them that whoever goes on trading has to empty some first. */
export const isBoxFull = ({ mails = [] }: Role): boolean => mails.filter(isFull).length >= MOST

const listOf = ({ mails = [] }: Role) => ({
  count: mails.length,
  list: mails.map(mail => ({
    mailId: mail.id,
    title: mail.title,
    time: mail.time,
    status: mail.read ? 1 : 0,
    isHaveAttach: isFull(mail) ? 1 : 0,
  })),
})
const tellList = (player: Player): void => player.send(ProtoId.S_644, listOf(player.role))

function announce(player: Player): void {
  if (!isOpen(player, SYSTEM)) return
  tellList(player)
  const waiting = player.role.mails?.filter(mail => !mail.read || isFull(mail)).length
  if (waiting) player.send(ProtoId.S_646, { intValue: waiting })
}

const mailOf = ({ role }: Player, id: string): Mail => {
  const mail = role.mails?.find(mail => mail.id === id)
  if (!mail) throw new Refusal('e_mail_gone')
  return mail
}

/** Things that are coins, and how a price of them is told. */
const kinds: Record<string, COST_MONEY_TYPE> = {
  [FAKE_ITEM.MONEY]: COST_MONEY_TYPE.MONEY,
  [FAKE_ITEM.MONEY_BIND]: COST_MONEY_TYPE.MONEY_ALL,
  [FAKE_ITEM.GOLD]: COST_MONEY_TYPE.GOLD,
  [FAKE_ITEM.GOLD_BIND]: COST_MONEY_TYPE.GOLD_ALL,
}

function empty(player: Player, mail: Mail): void {
  unpack(player, mail)
  delete mail.things
  delete mail.pieces
  mail.read = true
}

export default feature({
  ready: announce,
  grew(player) {
    const { game, id, role, lv } = player
    if (player.isBot || role.hasMailbox || !isOpen(player, SYSTEM)) return
    role.hasMailbox = true
    const things = [[FAKE_ITEM.MONEY_BIND, coins(5, lv)]] as const
    sendMail(game, id, { title: 'mail_welcome', text: 'mail_welcome_text', things })
  },

  requests: {
    [ProtoId.C_644]: ({ role }) => listOf(role),
    [ProtoId.C_645](player, { strValue: id }) {
      needSystem(player, SYSTEM)
      const mail = mailOf(player, id)
      mail.read = true
      const { things = [], pieces = [] } = mail
      return {
        mailId: id,
        title: mail.title,
        msg: mail.text,
        isHaveAttach: isFull(mail) ? 1 : 0,
        list: things.flatMap(([id, intValue2]) => (kinds[id] ? { intValue: kinds[id], intValue2 } : [])),
        addList: [
          ...things.flatMap(([id, count]) => (kinds[id] ? [] : { ...thingOf(id), count })),
          ...pieces,
        ],
      }
    },

    [ProtoId.C_643](player, { strValue: id }) {
      needSystem(player, SYSTEM)
      const mail = mailOf(player, id)
      if (!isFull(mail)) throw new Refusal('e_got')
      empty(player, mail)
      tellList(player)
    },
    /** As much as the bag has room for; the rest stays where it is. */
    [ProtoId.C_641](player) {
      needSystem(player, SYSTEM)
      let trouble: unknown
      for (const mail of player.role.mails ?? [])
        try {
          if (isFull(mail)) empty(player, mail)
        } catch (error) {
          trouble ??= error
        }
      tellList(player)
      if (trouble) throw trouble
    },

    [ProtoId.C_642](player, { list }) {
      const { role } = player
      role.mails = role.mails?.filter(mail => !list.includes(mail.id) || !mail.read || isFull(mail)) ?? []
      tellList(player)
    },
  },
})
