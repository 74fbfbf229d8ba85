// Firecrackers of the new year: lighting one opens a wheel, whose first turn of the day is free.

import { row } from '../../content/tables'
import { fireworks } from '../../content/wheels'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { retell } from '../attributes'
import { booksOf, draw, handOut, owe, type Prize } from '../draws'
import { feature } from '../feature'
import { Refusal } from '../Refusal'
import type { Player } from '../world/Player'

const ID = 'fireworks'
const prizes: Prize[] = fireworks.cells.map(([item, odds, isGrand = false], id) => ({
  id,
  things: [item],
  odds,
  isGrand,
}))

/** The same message closes the window that it has opened. */
export function openFireworks(player: Player): void {
  player.send(ProtoId.S_278, {
    items: prizes.flatMap(({ id, things: [thing] }) => {
      const [strValue = '', intValue2 = 0] = thing ?? []
      return { intValue: Number(id), strValue, intValue2 }
    }),
  })
}

export default feature({
  attributes: { [ATT.newyear_yanhua_wheel_times]: ({ draws }) => draws?.[ID]?.made ?? 0 },
  newDay: ({ role }) => void delete role.draws?.[ID],
  /** The notice of what was won waits for the turn, so the answer has to be there first. */
  asked(player, id) {
    if (id === ProtoId.C_279) handOut(player, ID)
  },
  requests: {
    [ProtoId.C_279](player) {
      const price = row('NYYanHuaCfg', booksOf(player, ID).made)
      if (!price) throw new Refusal('e_count')
      const [prize] = retell(player, () =>
        draw(player, { id: ID, prizes, isOnce: true, price: { things: price.costItem ?? [] } }),
      )
      owe(player, ID, prize?.things ?? [])
      return { intValue: Number(prize?.id) }
    },
  },
})
