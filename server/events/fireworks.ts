// The firecrackers of the new year (爆竹): they open a wheel of prizes. During the festival the first draw of a day is
// free.

import { FIRECRACKER, fireworks } from '../../content/events/wheels'
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { countOf } from '../base/goods/bag'
import { booksOf, draw, handOut, handOutLater, type Prize } from '../base/goods/draws'
import { changeAndTell } from '../base/growth/attributes'
import { Refusal } from '../base/Refusal'
import { runOf } from '../base/schedule'
import { feature } from '../feature'
import type { Player } from '../world/Player'

const ID = 'fireworks'
/** The activity that sells firecrackers, which runs during the festival. */
const FESTIVAL = 'kf_dwzg'
const prizes: Prize[] = fireworks.cells.map(([item, odds, isGrand = false], id) => ({
  id,
  things: [item],
  odds,
  isGrand,
}))

/** Refuses players without a firecracker. After the festival it also skips the free draw of the day. */
function needFirecracker(player: Player): void {
  if (!countOf(player, FIRECRACKER)) throw new Refusal('e_public_3', FIRECRACKER)
  const { role, game } = player
  const books = booksOf(player, ID)
  if (!books.made && !runOf(game, FESTIVAL))
    changeAndTell(player, () => (role.draws = { ...role.draws, [ID]: { ...books, made: 1 } }))
}

/** Opens the wheel on the client, or closes it if it is open. */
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
  /**
   * Gives the prize only after the answer was sent: the client delays the notice about new items until the wheel stops.
   */
  asked(player, id) {
    if (id === ProtoId.C_279) handOut(player, ID)
  },
  requests: {
    /** Draws a prize. */
    [ProtoId.C_279](player) {
      needFirecracker(player)
      const price = findRow('NYYanHuaCfg', booksOf(player, ID).made)
      if (!price) throw new Refusal('e_count')
      const [prize] = changeAndTell(player, () =>
        draw(player, { id: ID, prizes, isOnce: true, price: { things: price.costItem ?? [] } }),
      )
      handOutLater(player, ID, prize?.things ?? [])
      return { prize: Number(prize?.id) }
    },
  },
})
