// Mystic blade (玄兵), dragon soul (龙魂) and jade seal (玉玺) grow level by level. The form of each is worn as a piece of
// gear.
import { forms, pieceAt } from '../../content/cultivation/forms'
import { dragonSoul, jadeSeal, mysticBlade } from '../../src/cultivation/forms/tracks'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { itemAt, newPiece, putOn } from '../base/goods/bag'
import { ladder } from '../base/growth/ladder'
import { feature } from '../feature'
import type { Player } from '../world/Player'

type Name = keyof typeof forms
declare module '../base/Role' {
  interface Role {
    /** Levels of the three things that take forms. */
    mysticBlade?: number
    dragonSoul?: number
    jadeSeal?: number
  }
}

/** The container in which the pieces are worn. */
const { doulihudun } = ItemIndex
const tracks = { mysticBlade, dragonSoul, jadeSeal } satisfies Record<Name, unknown>
const names = Object.keys(tracks) as Name[]

/** Puts on the piece for the current form, if the player doesn't wear it yet. */
function takeForm(player: Player, name: Name): void {
  const id = pieceAt(forms[name], player.role[name] ?? 0)
  if (id && itemAt(player, doulihudun, forms[name].slot)?.id !== id) putOn(player, newPiece(player, id))
}
const takeAll = (player: Player): void => {
  for (const name of names) takeForm(player, name)
}

export default feature({
  parts: names.map(name =>
    ladder({
      track: tracks[name],
      field: name,
      goal: ({ lv }) => lv,
      grown: player => takeForm(player, name),
    }),
  ),
  // characters of earlier versions may have a level without its piece
  ready: takeAll,
  matures: takeAll,
})
