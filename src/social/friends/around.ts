import { ATT } from '../../config/ATT'
import { CritterType } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'

/** A player nearby, with the data that lists of players show. */
interface Near {
  id: string
  name: string
  lv: number
  vocation: number
  sex: number
  serverId: string
  teamId: string
  familyname: string
  /** The player's tier in the three-on-three arena. */
  wenDingRank: string
}

/** The players nearby; with `withDead` also defeated ones. */
export const around = ({ withDead = false } = {}): Near[] =>
  CritterManager.instance.getAroundCritters(CritterType.PLAYER, { withDead }).flatMap(figure => {
    const data = figure.getData()
    const id = data.getString(ATT.net_chrId)
    if (!id) return []
    return {
      id,
      name: data.getString(ATT.net_name),
      lv: data.getNumber(ATT.net_level),
      vocation: data.getNumber(ATT.net_job),
      sex: data.getNumber(ATT.net_gender),
      serverId: data.getString(ATT.net_serverid),
      teamId: data.getString(ATT.net_teamid),
      familyname: data.getString(ATT.net_guild_name),
      wenDingRank: data.getString(ATT.wenDingRank),
    }
  })
