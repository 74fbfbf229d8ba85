// What townspeople do for a player who stands before them.
import { coins } from '../../content/progression'
import { row, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { COST_MONEY_TYPE } from '../../src/config/enums'
import type { NpcRow } from '../../src/world/tables'
import { charge } from '../base/goods/price'
import { pay } from '../base/growth/character'
import { Refusal } from '../base/Refusal'
import { more } from '../base/rights'
import { feature } from '../feature'
import { tell, tellAll } from './attributes'
import { isNear } from './map'
import type { Player } from './Player'

declare module '../feature' {
  interface Feature {
    /** The window that this townsperson has for the player now, in place of the usual ones: a row of `NpcFunCfg`. */
    expects?(player: Player, npc: string): string | undefined
  }
}
declare module '../base/Role' {
  interface Role {
    /** Grows with each player killed without need; the name is red then. */
    pkValue?: number
    /** When a healer, or a clearer of names, has time again. */
    healAt?: number
    washAt?: number
    /** Has had the city's pay for today. */
    isPaid?: boolean
  }
}

/** Cells within which the client counts as arrived. */
const REACH = 10
export const standsBy = (player: Player, { mapId, initX, initY }: NpcRow): boolean =>
  mapId === player.place.map && isNear(player, initX, initY, REACH)

const HEAL_PAUSE = 60_000
const WASH_PAUSE = 600_000
/** The price of not waiting for the next washing. */
const HURRY = 100
/** The city's daily wage, in minutes of hunting. */
const WAGE = 10

const rest = ({ game }: Player, until = 0): string => String(Math.max(0, until - game.now()))

export default feature({
  appearance: ({ role }) => ({ pkValue: role.pkValue ?? 0 }),

  record: ({ role }) => ({ dayVipAward: role.isPaid ? 0 : 1 }),
  newDay({ role }) {
    delete role.isPaid
  },

  requests: {
    /** The windows that a townsperson opens: rows of `NpcFunCfg`. */
    [ProtoId.C_25](player, { id }) {
      const npc = row('NpcCfg', id)
      if (!npc || !standsBy(player, npc)) throw new Refusal('e_far')
      const [urgent] = player.game.features
        .hearing('expects')
        .flatMap(feature => feature.expects?.(player, id) ?? [])
      const funs = urgent ?? npc.npcFun ?? []
      return { id, list: [funs].flat().map(functionId => ({ functionId })) }
    },

    [ProtoId.C_29]: player => ({ left: rest(player, player.role.healAt) }),
    [ProtoId.C_28](player) {
      const { role, game } = player
      findNear(player, 'zhiliao')
      if ((role.healAt ?? 0) > game.now()) throw new Refusal('e_cd')
      role.healAt = game.now() + HEAL_PAUSE
      player.recover(player.force.maxHp, player.force.maxMp)
      return { left: rest(player, role.healAt) }
    },

    [ProtoId.C_787](player) {
      findNear(player, 'everyreward')
      if (player.role.isPaid) throw new Refusal('e_got')
      player.role.isPaid = true
      tell(player, { [ATT.attr_daily_wage]: 0 })
      pay(player, 'bindMoney', Math.round(coins(WAGE, player.lv) * (1 + more(player, 'wage') / 100)))
      return null
    },

    [ProtoId.C_789]: player => ({ left: rest(player, player.role.washAt) }),
    [ProtoId.C_788](player, { isHurried }) {
      const { role, game } = player
      findNear(player, 'hongming')
      if (!role.pkValue) throw new Refusal('e_clean')
      const mustWait = (role.washAt ?? 0) > game.now()
      if (isHurried) {
        if (mustWait) charge(player, { coins: HURRY, kind: COST_MONEY_TYPE.GOLD })
        role.washAt = 0
      } else {
        if (mustWait) throw new Refusal('e_cd')
        role.washAt = game.now() + WASH_PAUSE
        role.pkValue = 0
        tellAll(player, { [ATT.net_pkvalue]: 0 })
      }
      return { left: rest(player, role.washAt) }
    },
  },
})

/** A townsperson who offers this must stand near: a command link, or its first words. */
export function findNear(player: Player, ...service: string[]): void {
  const offers = table('NpcFunParCfg').filter(({ funpar1, funpar2, funpar3, funpar4 }) =>
    [funpar1, funpar2, funpar3, funpar4].some(offer => service.every((word, i) => offer?.[i] === word)),
  )
  const isThere = offers.some(({ npcid }) => {
    const npc = row('NpcCfg', npcid)
    return npc !== undefined && standsBy(player, npc)
  })
  if (!isThere) throw new Refusal('e_far')
}
