// Packs for hidden weapons. Each is granted with a level, shows some minutes later, and is there for a short time.
import { row, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import type { WeaponOffer } from '../../src/activities/tables'
import { notify } from '../base/people/someone'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import type { Player } from '../world/Player'

/** How an offer stands. */
enum Is {
  OPEN = 0,
  OVER = 1,
  BOUGHT = 2,
}
declare module '../base/Role' {
  interface Role {
    /** Packs that were granted, each with the date. */
    weaponPacks?: Record<string, { since: number; is: Is }>
  }
}
const MINUTE = 60_000
/** Levels. */
const RECENT = 8

const told = (id: string, { since, is }: { since: number; is: Is }) => ({
  intValue: is,
  strValue: id,
  strValue2: String(since),
})
const isOver = ({ game }: Player, { time1 }: WeaponOffer, since: number): boolean =>
  game.date() >= since + time1 * MINUTE

function set(player: Player, id: string, pack: { since: number; is: Is }): void {
  player.role.weaponPacks = { ...player.role.weaponPacks, [id]: pack }
  if (player.region) player.send(ProtoId.S_263, told(id, pack))
}
function endLate(player: Player): void {
  for (const [id, pack] of Object.entries(player.role.weaponPacks ?? {})) {
    const offer = row('AnQiFuLiCfg', id)
    if (pack.is === Is.OPEN && (!offer || isOver(player, offer, pack.since)))
      set(player, id, { ...pack, is: Is.OVER })
  }
}

export default feature({
  prepare: ({ role }) => ({
    timeLimitAnQiInfos: Object.entries(role.weaponPacks ?? {}).map(([id, pack]) => told(id, pack)),
  }),
  came: endLate,
  turn(player) {
    if (player.role.weaponPacks) endLate(player)
  },
  grew(player) {
    if (player.isBot) return
    for (const { id, level } of table('AnQiFuLiCfg'))
      if (level <= player.lv && level > player.lv - RECENT && !player.role.weaponPacks?.[id])
        set(player, id, { since: player.game.date(), is: Is.OPEN })
  },

  sells(player, { gift, bag, activity }) {
    const offer = activity ? undefined : table('AnQiFuLiCfg').find(({ getPar }) => getPar === gift)
    if (!offer || !bag) return undefined
    const pack = player.role.weaponPacks?.[offer.id]
    return {
      check() {
        if (pack?.is !== Is.OPEN || isOver(player, offer, pack.since)) throw new Refusal('e_offer_over')
      },
      isGone: pack?.is === Is.BOUGHT,
      things: bag.itemId ?? [],
      give() {
        set(player, offer.id, { since: pack?.since ?? player.game.date(), is: Is.BOUGHT })
        notify(player, 'e_weapon_goods')
      },
    }
  },
})
