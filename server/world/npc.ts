// The services of townspeople, for players who are near them.
import { coins } from '../../content/progression'
import { findRow, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { COST_MONEY_TYPE } from '../../src/config/enums'
import type { NpcRow } from '../../src/world/tables'
import { charge } from '../base/goods/price'
import { addCoins } from '../base/growth/character'
import { Refusal } from '../base/Refusal'
import { bonusOf } from '../base/rights'
import { feature } from '../feature'
import { tell, tellAll } from './attributes'
import { isNear } from './map'
import type { Player } from './Player'

declare module '../feature' {
  interface Feature {
    /** The row of `NpcFunCfg` whose window a townsperson shows to the player now, in place of his usual ones. */
    expects?(player: Player, npc: string): string | undefined
  }
}
declare module '../base/Role' {
  interface Role {
    /** Grows with each innocent player killed; above 0 the name is red. */
    pkValue?: number
    /** When the character can be healed again. */
    healAt?: number
    /** When its red name can be cleared for free again. */
    washAt?: number
    /** Whether the player has received today's wage from the city. */
    isPaid?: boolean
  }
}

/** Cells from a townsperson within which his services can be used: there the client stops walking. */
const REACH = 10
/** Whether a player is near enough to a townsperson to use his services. */
export const standsBy = (player: Player, { mapId, initX, initY }: NpcRow): boolean =>
  mapId === player.place.map && isNear(player, initX, initY, REACH)

/** Ms until a player can be healed again. */
const HEAL_PAUSE = 60_000
/** Ms until a player's red name can be cleared again for free. */
const WASH_PAUSE = 600_000
/** Charms (灵符) for clearing a red name without the wait. */
const HURRY = 100
/** The city's daily wage, in minutes of hunting. */
const WAGE = 10

/** The ms left until a time, as the client reads them. */
const msUntil = ({ game }: Player, until = 0): string => String(Math.max(0, until - game.now()))

export default feature({
  appearance: ({ role }) => ({ pkValue: role.pkValue ?? 0 }),

  // 1: the daily wage can still be claimed
  record: ({ role }) => ({ dayVipAward: role.isPaid ? 0 : 1 }),
  newDay({ role }) {
    delete role.isPaid
  },

  requests: {
    /** The windows that a townsperson opens: rows of `NpcFunCfg`. */
    [ProtoId.C_25](player, { id }) {
      const npc = findRow('NpcCfg', id)
      if (!npc || !standsBy(player, npc)) throw new Refusal('e_far')
      const [special] = player.game.features
        .withPart('expects')
        .flatMap(({ expects }) => expects?.(player, id) ?? [])
      const windows = special ?? npc.npcFun ?? []
      return { id, list: [windows].flat().map(functionId => ({ functionId })) }
    },

    [ProtoId.C_29]: player => ({ left: msUntil(player, player.role.healAt) }),
    [ProtoId.C_28](player) {
      const { role, game } = player
      needService(player, 'zhiliao')
      if ((role.healAt ?? 0) > game.now()) throw new Refusal('e_cd')
      role.healAt = game.now() + HEAL_PAUSE
      player.recover(player.force.maxHp, player.force.maxMp)
      return { left: msUntil(player, role.healAt) }
    },

    [ProtoId.C_787](player) {
      needService(player, 'everyreward')
      if (player.role.isPaid) throw new Refusal('e_got')
      player.role.isPaid = true
      tell(player, { [ATT.attr_daily_wage]: 0 })
      addCoins(player, 'bindMoney', Math.round(coins(WAGE, player.lv) * (1 + bonusOf(player, 'wage') / 100)))
      return null
    },

    [ProtoId.C_789]: player => ({ left: msUntil(player, player.role.washAt) }),
    [ProtoId.C_788](player, { isHurried }) {
      const { role, game } = player
      needService(player, 'hongming')
      if (!role.pkValue) throw new Refusal('e_clean')
      const mustWait = (role.washAt ?? 0) > game.now()
      // a hurried player only pays for the end of the wait: his next request, without hurry, clears the name
      if (isHurried) {
        if (mustWait) charge(player, { coins: HURRY, kind: COST_MONEY_TYPE.GOLD })
        role.washAt = 0
      } else {
        if (mustWait) throw new Refusal('e_cd')
        role.washAt = game.now() + WASH_PAUSE
        role.pkValue = 0
        tellAll(player, { [ATT.net_pkvalue]: 0 })
      }
      return { left: msUntil(player, role.washAt) }
    },
  },
})

/** Refuses unless a townsperson is near who offers a service. `service` is the beginning of a row's command link. */
export function needService(player: Player, ...service: string[]): void {
  const offers = table('NpcFunParCfg').filter(({ funpar1, funpar2, funpar3, funpar4 }) =>
    [funpar1, funpar2, funpar3, funpar4].some(offer => service.every((part, i) => offer?.[i] === part)),
  )
  const isThere = offers.some(({ npcid }) => {
    const npc = findRow('NpcCfg', npcid)
    return npc !== undefined && standsBy(player, npc)
  })
  if (!isThere) throw new Refusal('e_far')
}
