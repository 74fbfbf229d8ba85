// Gift codes (礼包码). Every character can use each code once.
import { ProtoId } from '../../protocol/ids'
import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { give } from '../base/goods/bag'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import type { Game } from '../Game'
import { needSystem } from '../world/rules'

interface Gift {
  code: string
  item: string
  count: number
}

declare module '../base/Role' {
  interface Role {
    /** The codes that the character has used. */
    giftCodes?: string[]
  }
}
declare module '../disk/Store' {
  interface Kept {
    /** The codes that game masters have added. */
    gifts?: Gift[]
  }
}

/** The code that the notices of the login page mention. */
export const welcomeGift: Gift = { code: 'YUJING', item: FAKE_ITEM.MONEY_BIND, count: 500 }

/**
 * The normal form of a typed code: upper case, without blanks and without the full-width letters of Chinese keyboards.
 */
export const normalCode = (code: string): string => code.normalize('NFKC').trim().toUpperCase()

const giftOf = (game: Game, code: string): Gift | undefined =>
  [welcomeGift, ...(game.store.kept.gifts ?? [])].find(gift => gift.code === code)

export default feature({
  requests: {
    // uses a gift code
    [ProtoId.C_312](player, { code }) {
      needSystem(player, 'so_lipin')
      const { game, role } = player
      const gift = giftOf(game, normalCode(code))
      if (!gift) throw new Refusal('e_gift')
      if (role.giftCodes?.includes(gift.code)) throw new Refusal('e_got')
      give(player, gift.item, gift.count)
      role.giftCodes = [...(role.giftCodes ?? []), gift.code]
      return null
    },
  },
})
