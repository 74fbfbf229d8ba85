// What members buy with their contribution: guild skills, and the goods of the guild's shop.
import { step } from '../../../content/progression'
import { row, table } from '../../../content/tables'
import { ProtoId } from '../../../protocol/ids'
import { priceAt } from '../../../src/social/guild/price'
import type { FamilyShopRow } from '../../../src/social/guild/tables'
import { free, giveAll, needRoomFor } from '../../bag'
import { strengthen } from '../../character'
import { feature } from '../../feature'
import { constant, GUILDS, magicsOf, needGuild } from '../../guilds'
import { Refusal } from '../../Refusal'
import type { Player } from '../../world/Player'
import { isOpen } from '../../world/rules'
import { spendContribution } from './money'

declare module '../../Role' {
  interface Role {
    /** What it has learned stays, whatever guild it is in. */
    guildSkills?: Record<string, number>
    /** How often it has bought in the guild's shop, by item: today, and ever. */
    guildBought?: Record<'today' | 'ever', Record<string, number>>
  }
}

const skills = table('FamilySkillCfg').filter(({ lv }) => lv === 0)

export default feature({
  newDay({ role }) {
    if (role.guildBought) role.guildBought.today = {}
  },

  *magics({ role }) {
    for (const [id, lv] of Object.entries(role.guildSkills ?? {}))
      yield* magicsOf(row('FamilySkillCfg', id, lv))
  },

  matures(player) {
    if (!isOpen(player, GUILDS)) return
    const learned = ({ maxLv }: { maxLv: number }) =>
      Array.from({ length: maxLv }, (_, i) => i + 1).findLast(
        n => step(GUILDS, n, maxLv).level <= player.lv,
      ) ?? 0
    player.role.guildSkills = Object.fromEntries(skills.map(skill => [skill.id, learned(skill)]))
  },

  requests: {
    [ProtoId.C_688]: ({ role }) => ({
      list: skills.map(({ id }) => ({ strValue: id, intValue: role.guildSkills?.[id] ?? 0 })),
    }),

    [ProtoId.C_689](player, { strValue: id }) {
      const { role } = player
      const { guild } = needGuild(player)
      const lv = (Object.hasOwn(role.guildSkills ?? {}, id) && role.guildSkills?.[id]) || 0
      const now = row('FamilySkillCfg', id, lv)
      if (!now) throw new Refusal('e_param')
      if (!row('FamilySkillCfg', id, lv + 1)) throw new Refusal('e_max')
      if (guild.lv < now.needLv) throw new Refusal('e_family_lv')
      spendContribution(player, now.costContribute)
      role.guildSkills = { ...role.guildSkills, [id]: lv + 1 }
      strengthen(player)
      return { strValue: id, intValue: lv + 1 }
    },

    [ProtoId.C_686]: player => ({
      list: table('FamilyShopCfg').map(goods => ({
        strValue: goods.itemId,
        intValue: boughtOf(player, goods),
      })),
    }),

    [ProtoId.C_687](player, { strValue: id, intValue: times }) {
      const { role } = player
      const { guild } = needGuild(player)
      const goods = row('FamilyShopCfg', id)
      if (!goods || !(times >= 1 && times <= 999)) throw new Refusal('e_param')
      if (guild.lv < Math.max(goods.needLv, Number(constant('shopopenfamilylv'))))
        throw new Refusal('e_family_lv')
      const limit = goods.everyCount || goods.liftCount
      const bought = boughtOf(player, goods) + times
      if (limit && bought > limit) throw new Refusal('e_count')
      const things = [[free(id), goods.count * times]] as const
      needRoomFor(player, things)
      spendContribution(player, priceAt(goods, guild.lv) * times)
      role.guildBought ??= { today: {}, ever: {} }
      if (limit) role.guildBought[goods.everyCount ? 'today' : 'ever'][id] = bought
      giveAll(player, things)
      return { strValue: id, intValue: bought }
    },
  },
})

const boughtOf = ({ role }: Player, { itemId, everyCount }: FamilyShopRow): number =>
  role.guildBought?.[everyCount ? 'today' : 'ever'][itemId] ?? 0
