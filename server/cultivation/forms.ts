// Blade, dragon and seal: they grow level by level, and the form that each has is worn.
import { type forms as all, forms, pieceAt } from '../../content/forms'
import { dragonSoul, jadeSeal, mysticBlade } from '../../src/cultivation/forms/tracks'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { itemAt, newPiece, putAt, remove, wears } from '../bag'
import { feature } from '../feature'
import { ladder } from '../ladder'
import type { Player } from '../world/Player'

type Name = keyof typeof all
declare module '../Role' {
  interface Role {
    /** Levels of what takes forms. */
    mysticBlade?: number
    dragonSoul?: number
    jadeSeal?: number
  }
}

const { doulihudun } = ItemIndex
const tracks = { mysticBlade, dragonSoul, jadeSeal } satisfies Record<Name, unknown>
const names = Object.keys(tracks) as Name[]

/** Brings the form that it has by now. */
function putOn(player: Player, name: Name): void {
  const { slot } = forms[name]
  const id = pieceAt(forms[name], player.role[name] ?? 0)
  const worn = itemAt(player, doulihudun, slot)
  if (!id || worn?.id === id) return
  if (worn) remove(player, [worn])
  putAt(player, newPiece(player, id), doulihudun, slot)
  wears(player, doulihudun, slot)
}
const takeAll = (player: Player): void => {
  for (const name of names) putOn(player, name)
}

export default feature({
  parts: names.map(name =>
    ladder({
      track: tracks[name],
      field: name,
      goal: ({ intValue }) => intValue,
      grown: player => putOn(player, name),
    }),
  ),
  // characters may have a level without its piece
  ready: takeAll,
  matures: takeAll,
})
