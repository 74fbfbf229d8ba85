// Firecrackers of the new year: they open a wheel, whose first turn of a day is free as long as the festival lasts.

import { FIRECRACKER, fireworks } from '../../content/events/wheels'
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { countOf } from '../base/goods/bag'
import { booksOf, draw, handOut, owe, type Prize } from '../base/goods/draws'
import { retell } from '../base/growth/attributes'
import { Refusal } from '../base/Refusal'
import { runOf } from '../base/schedule'
import { feature } from '../feature'
import type { Player } from '../world/Player'

const ID = 'fireworks'
/** Runs while firecrackers are sold. */
const FESTIVAL = 'kf_dwzg'
const prizes: Prize[] = fireworks.cells.map(([item, odds, isGrand = false], id) => ({
  id,
  things: [item],
  odds,
  isGrand,
}))

/** Refuses who has none; after the festival the days begin with a turn that costs something. */
function needFirecracker(player: Player): void {
  if (!countOf(player, FIRECRACKER)) throw new Refusal('e_public_3', FIRECRACKER)
  const { role, game } = player
  const books = booksOf(player, ID)
  if (!books.made && !runOf(game, FESTIVAL))
    retell(player, () => (role.draws = { ...role.draws, [ID]: { ...books, made: 1 } }))
}

/** The same message closes the window that it has opened. */
function openFireworks(player: Player): void {
  needFirecracker(player)
  player.send(ProtoId.S_278, {
    items: prizes.flatMap(({ id, things: [thing] }) => {
      const [itemId = '', count = 0] = thing ?? []
      return { id: Number(id), itemId, count }
    }),
    drawn: booksOf(player, ID).gone.map(Number),
  })
}

export default feature({
  openers: { M_Fireworks: openFireworks },
  attributes: { [ATT.newyear_yanhua_wheel_times]: ({ draws }) => draws?.[ID]?.made ?? 0 },
  newDay: ({ role }) => void delete role.draws?.[ID],
  /** The notice of what was won waits for the turn, so the answer has to be there first. */
  asked(player, id) {
    if (id === ProtoId.C_279) handOut(player, ID)
  },
  requests: {
    [ProtoId.C_279](player) {
      needFirecracker(player)
      const price = row('NYYanHuaCfg', booksOf(player, ID).made)
      if (!price) throw new Refusal('e_count')
      const [prize] = retell(player, () =>
        draw(player, { id: ID, prizes, isOnce: true, price: { things: price.costItem ?? [] } }),
      )
      owe(player, ID, prize?.things ?? [])
      return { prize: Number(prize?.id) }
    },
  },
})
