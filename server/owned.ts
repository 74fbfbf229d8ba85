// What a player has for good, and can't use a second time.
import { row } from '../content/tables'
import { ATT } from '../src/config/ATT'
import { isNeedlessTo, isOwnedBy, type Owner } from '../src/items/things/owned'
import type { Player } from './world/Player'

/** The slots that one has by now beyond the first ones. */
const slots = { M_AddPackage: ['bag', 'packExpand'], M_AddStorage: ['storage', 'storeExpand'] } as const
const constant = (name: string) => Number(row('ConstCfg', name)?.value ?? 0)

/** One lies there, be it in the storage. */
export const holds = ({ role }: Pick<Player, 'role'>, id: string): boolean =>
  role.items?.some(item => item.id === id) ?? false

const ownerOf = ({ role, game }: Player): Owner => ({
  job: role.job,
  hasFashion: id => Boolean(role.fashions?.includes(id)) && role.fashionEnds?.[id] === undefined,
  hasTitle: id => role.titles?.[id] !== undefined && role.titles[id].end === undefined,
  hasPet: id => role.pets?.[id] !== undefined || role.pet === id,
  hasSkill: id => role.skills?.[id] !== undefined && !role.skills[id].until,
  levelOf(lift) {
    const of = (att: ATT) => game.features.attributes.get(att)?.(role) ?? 0
    return {
      M_WingZhiSheng: role.wings?.star ?? 0,
      M_FaBaoZhiSheng: role.fabao?.star ?? 0,
      M_ZuJiZhiSheng: of(ATT.net_zuJiLevel),
      M_YuanShenZhiSheng: of(ATT.net_yuanshen_lv),
    }[lift]
  },
  hasAllSlots(use) {
    const [kind, gained] = slots[use]
    return (role[gained] ?? 0) >= constant(`${kind}Max`) - constant(`${kind}Init`)
  },
  holds: id => holds({ role }, id),
})

/** The player has all that the thing could bring. */
export const owns = (player: Player, id: string): boolean => isOwnedBy(ownerOf(player), row('ItemCfg', id))

/** The same when one waits to be used: nobody pays for a second one then. */
export const isNeedless = (player: Player, id: string): boolean =>
  isNeedlessTo(ownerOf(player), row('ItemCfg', id))
