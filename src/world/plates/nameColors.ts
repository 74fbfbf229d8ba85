import { ATT } from '../../config/ATT'
import { COLOR_CONST, PK_RELATION } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { CritterType } from '../figures/CritterConst'
import type { CritterData } from '../figures/CritterData'
import { BATTLE_MAP } from '../map/mapIds'

const { BLUE, RED, ENEMY, FRIEND, ORANGE, DEFAULT_MAIN, PK_RED1, PK_RED2, PK_RED3 } = COLOR_CONST

const SIEGES: readonly string[] = ['m14021', 'm14011']
/** Where guild fights guild. */
const GUILD_FIGHTS: readonly string[] = [...SIEGES, 'm28011', 'm29011']
/** Camps of the fights of ten against ten are named after the map and end in the side. */
const TEN_AGAINST_TEN = 'm27011'
const NO_CAMP: readonly string[] = ['', 'p', '0', 'wudi_g']

interface Colors {
  name: string
  guild: string
}
const both = (color: string): Colors => ({ name: color, guild: color })

/** What the colours of a player's name and guild tell: sides where there are any, else the murders. */
export function nameColors(bag: CritterData): Colors {
  const map = GameAPI.curMapId
  const camp = bag.getString(ATT.net_group)
  if (GUILD_FIGHTS.includes(map)) {
    const own = GameAPI.getPlayerValue<string>(ATT.net_guild_id) ?? ''
    // friends of a guild fight on its side, whichever guild is theirs
    const side = NO_CAMP.includes(camp.toLowerCase()) ? bag.getString(ATT.net_guild_id) : camp
    return acrossServers(bag, both(own === side ? BLUE : RED))
  }
  if (NO_CAMP.includes(camp.toLowerCase()))
    return acrossServers(bag, { name: murderColor(bag), guild: DEFAULT_MAIN })
  if (camp.startsWith(TEN_AGAINST_TEN)) return both(camp.endsWith('1') ? RED : BLUE)
  const own = GameAPI.getPlayerValue<string>(ATT.net_group) ?? ''
  return acrossServers(bag, both(own === camp ? FRIEND : ENEMY))
}

function murderColor(bag: CritterData): string {
  if (bag.getNumber(ATT.net_chengMing) === 1) return ORANGE
  const murders = bag.getNumber(ATT.net_pkvalue)
  if (murders >= 100) return PK_RED3
  if (murders > 30) return PK_RED2
  return murders > 0 ? PK_RED1 : DEFAULT_MAIN
}

/** Among players of several servers, those of others stand out. */
function acrossServers(bag: CritterData, colors: Colors): Colors {
  if (!NetAPI.isKuaFu()) return colors
  const map = GameAPI.curMapId
  const isSelf = bag.getNumber(ATT.net_type) === CritterType.SELF
  const isFriend = isSelf || bag.getValue(ATT.net_pk_relation) === PK_RELATION.FRIEND
  if (SIEGES.includes(map)) return { name: isFriend ? BLUE : ENEMY, guild: colors.guild }
  if (map === BATTLE_MAP)
    return both(isFriend || bag.getString(ATT.net_chrId) === GameAPI.selfId ? BLUE : ENEMY)
  const isForeign = bag.getString(ATT.net_serverid) !== String(GameAPI.me.serverId)
  return isForeign ? both(RED) : colors
}
