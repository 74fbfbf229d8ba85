import { ATT } from '../../config/ATT'
import { COLOR_CONST, PK_RELATION } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { CritterType } from '../figures/CritterConst'
import type { CritterData } from '../figures/CritterData'
import { BATTLE_MAP } from '../map/mapIds'

const { BLUE, RED, ENEMY, FRIEND, ORANGE, DEFAULT_MAIN, PK_RED1, PK_RED2, PK_RED3 } = COLOR_CONST

/** Maps where a city is besieged. */
const SIEGES: readonly string[] = ['m14021', 'm14011']
/** Maps where guilds fight each other. */
const GUILD_FIGHTS: readonly string[] = [...SIEGES, 'm28011', 'm29011']
/** The map of the fights of ten against ten. Its sides have the name of the map, with their number at the end. */
const TEN_V_TEN_MAP = 'm27011'
/** Values of `net_group` that mean no side. */
const NO_CAMP: readonly string[] = ['', 'p', '0', 'wudi_g']

interface Colors {
  name: string
  guild: string
}
const both = (color: string): Colors => ({ name: color, guild: color })

/**
 * The colours of a player's name and guild. They show his side if there are any, otherwise the players he has killed.
 */
export function nameColors(data: CritterData): Colors {
  const map = GameAPI.curMapId
  const camp = data.getString(ATT.net_group)
  if (GUILD_FIGHTS.includes(map)) {
    const ownGuild = GameAPI.getPlayerValue<string>(ATT.net_guild_id) ?? ''
    // friends of a guild fight on its side, even if they belong to another one
    const side = NO_CAMP.includes(camp.toLowerCase()) ? data.getString(ATT.net_guild_id) : camp
    return acrossServers(data, both(ownGuild === side ? BLUE : RED))
  }
  if (NO_CAMP.includes(camp.toLowerCase()))
    return acrossServers(data, { name: murderColor(data), guild: DEFAULT_MAIN })
  if (camp.startsWith(TEN_V_TEN_MAP)) return both(camp.endsWith('1') ? RED : BLUE)
  const ownGroup = GameAPI.getPlayerValue<string>(ATT.net_group) ?? ''
  return acrossServers(data, both(ownGroup === camp ? FRIEND : ENEMY))
}

/** The colour for the number of innocent players that somebody has killed; orange if he has just attacked one. */
function murderColor(data: CritterData): string {
  if (data.getNumber(ATT.net_chengMing) === 1) return ORANGE
  const murders = data.getNumber(ATT.net_pkvalue)
  if (murders >= 100) return PK_RED3
  if (murders > 30) return PK_RED2
  return murders > 0 ? PK_RED1 : DEFAULT_MAIN
}

/** Changes the colours on cross-server maps, where players of other servers stand out. */
function acrossServers(data: CritterData, colors: Colors): Colors {
  if (!NetAPI.isKuaFu()) return colors
  const map = GameAPI.curMapId
  const isSelf = data.getNumber(ATT.net_type) === CritterType.SELF
  const isFriend = isSelf || data.getValue(ATT.net_pk_relation) === PK_RELATION.FRIEND
  if (SIEGES.includes(map)) return { name: isFriend ? BLUE : ENEMY, guild: colors.guild }
  if (map === BATTLE_MAP) return both(isFriend ? BLUE : ENEMY)
  const isForeign = data.getString(ATT.net_serverid) !== String(GameAPI.me.serverId)
  return isForeign ? both(RED) : colors
}
