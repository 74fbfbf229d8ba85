// Requests for the gear of other players, and for single pieces.
import { ProtoId } from '../../protocol/ids'
import { ItemIndex } from '../../src/items/things/ItemConst'
import type { Item } from '../base/goods/bag'
import { findCharacter } from '../base/people/someone'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import { isDivine } from '../forging/godly'
import type { Player } from '../world/Player'

/** The containers that other players can't see. */
const PRIVATE: readonly number[] = [
  ItemIndex.packge,
  ItemIndex.storage,
  ItemIndex.lieMingPackge,
  ItemIndex.mingGePackge,
  ItemIndex.xunbaoBag,
  ItemIndex.baoJianBag,
  ItemIndex.qilingBag,
]
const worn = ({ role }: Player): Item[] =>
  (role.items ?? []).filter(({ currentIndexX }) => !PRIVATE.includes(currentIndexX))

export default feature({
  requests: {
    /** The figure and the gear of another player. */
    [ProtoId.C_37](player, { id }) {
      const viewed = findCharacter(player.game, id)
      if (!viewed) throw new Refusal('e_target')
      return { eyePlayer: viewed.sight().entry, addList: worn(viewed) }
    },
    /** A single piece: one that its owner wears, or a divine one from an announcement, wherever he keeps it. */
    [ProtoId.C_528](player, { realId, id }) {
      const owner = findCharacter(player.game, id)
      const piece = owner?.role.items?.find(item => item.realId === realId)
      if (!owner || !piece || !(isDivine(piece) || worn(owner).includes(piece)))
        throw new Refusal('e_piece_gone')
      return piece
    },
  },
})
