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
    const bag = figure.getData()
    const id = bag.getString(ATT.net_chrId)
    if (!id) return []
    return {
      id,
      name: bag.getString(ATT.net_name),
      lv: bag.getNumber(ATT.net_level),
      vocation: bag.getNumber(ATT.net_job),
      sex: bag.getNumber(ATT.net_gender),
      serverId: bag.getString(ATT.net_serverid),
      teamId: bag.getString(ATT.net_teamid),
      familyname: bag.getString(ATT.net_guild_name),
      wenDingRank: bag.getString(ATT.wenDingRank),
    }
  })
