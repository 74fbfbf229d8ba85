// What a player has for good, and can't use a second time.
import { row } from '../content/tables'
import { ATT } from '../src/config/ATT'
import { isOneEnough, isOwnedBy, type Owner } from '../src/items/things/owned'
import type { Player } from './world/Player'

/** The slots that one may gain, and those gained by now. */
const slots = { M_AddPackage: ['bag', 'packExpand'], M_AddStorage: ['storage', 'storeExpand'] } as const
const constant = (name: string) => Number(row('ConstCfg', name)?.value ?? 0)

const ownerOf = ({ role, game }: Player): Owner => ({
  job: role.job,
  hasFashion: id => Boolean(role.fashions?.includes(id)) && role.fashionEnds?.[id] === undefined,
  hasTitle: id => role.titles?.[id] !== undefined && role.titles[id].end === undefined,
  hasPet: id => role.pets?.[id] !== undefined || role.pet === id,
  hasSkill: id => role.skills?.[id] !== undefined && !role.skills[id].until,
  hasReached(use, level) {
    const of = (att: ATT) => game.features.attributes.get(att)?.(role) ?? 0
    switch (use) {
      case 'M_WingZhiSheng':
        return (role.wings?.star ?? 0) >= level
      case 'M_FaBaoZhiSheng':
        return (role.fabao?.star ?? 0) >= level
      case 'M_ZuJiZhiSheng':
        return of(ATT.net_zuJiLevel) >= level
      case 'M_YuanShenZhiSheng':
        return of(ATT.net_yuanshen_lv) >= level
      case 'M_AddPackage':
      case 'M_AddStorage': {
        const [kind, gained] = slots[use]
        return (role[gained] ?? 0) >= constant(`${kind}Max`) - constant(`${kind}Init`)
      }
      default:
        return false
    }
  },
})

/** The player has all that the thing could bring. */
export const owns = (player: Player, id: string): boolean => isOwnedBy(ownerOf(player), row('ItemCfg', id))

/** The same when one waits to be used: nobody pays for a second one then. */
export function isNeedless(player: Player, id: string): boolean {
  const thing = row('ItemCfg', id)
  const isThere = () => player.role.items?.some(item => item.id === id) ?? false
  return thing !== undefined && (owns(player, id) || (isOneEnough(thing) && isThere()))
}
