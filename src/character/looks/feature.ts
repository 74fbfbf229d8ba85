// Footprints and halos, on the player and on others.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { DataAPI } from '../../core/DataAPI'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { CritterManager } from '../../world/figures/CritterManager'

const bus = EventUtils.instance

interface Look {
  res?: number
}
/** What somebody wears who has taken the look off. */
const NONE: Look = { res: 0 }

/** Gives the player the look of the row, when there is one and it is another. */
function wear(att: ATT, row: Look | undefined, redraw: () => void): void {
  if (row?.res === undefined || row.res === GameAPI.getPlayerValue(att)) return
  GameAPI.setPlayerValue(att, row.res)
  redraw()
}
const wearFoot = (row: Look | undefined) => wear(ATT.net_foot, row, () => GameAPI.self?.updateModel())
const wearHalo = (row: Look | undefined) =>
  wear(ATT.net_guanghuan_res, row, () => GameAPI.self?.updateGuangHuan())

/** Gives another figure the look of the row; without a row it loses its own. */
function wearOther(id: string, att: ATT, row: Look | undefined): void {
  const figure = CritterManager.instance.getCritterBase(id)
  const look = row?.res ?? 0
  if (figure && figure.getAttValue(att) !== look) figure.setAttValue(att, look)
}

export default feature({
  messages: {
    [ProtoId.S_334]({ intValue: level, intValue2: rank }) {
      GameAPI.setPlayerValue(ATT.net_zuJiLevel, level)
      GameAPI.setPlayerValue(ATT.net_zuJiHuanHuaRank, rank)
      wearFoot(DataManager.getData('ZujiCfg', level))
      bus.emit(EventType.ZUJI_UPLV)
    },
    [ProtoId.S_335]({ intValue: rank }) {
      GameAPI.setPlayerValue(ATT.net_zuJiHuanHuaRank, rank)
      wearFoot(DataAPI.getZujiByLevel(rank) ?? NONE)
      bus.emit(EventType.ZUJI_HUANHUA)
    },
    [ProtoId.S_336]: ({ strValue, intValue2 }) =>
      wearOther(strValue, ATT.net_foot, DataAPI.getZujiByLevel(intValue2)),
    [ProtoId.S_350]({ intValue: level, intValue2: type }) {
      GameAPI.setPlayerValue(ATT.net_guanghuan_lv_key, level)
      GameAPI.setPlayerValue(ATT.net_guanghuan_huanhua_type, type)
      wearHalo(DataManager.getData('GuangHuanCfg', level))
      bus.emit(EventType.GUANGHUAN_LV_UP)
    },
    [ProtoId.S_351]({ intValue: type }) {
      GameAPI.setPlayerValue(ATT.net_guanghuan_huanhua_type, type)
      wearHalo(DataAPI.getGuangHuanLevel(type) ?? NONE)
      bus.emit(EventType.GUANGHUAN_HUANHUA)
    },
    [ProtoId.S_352]: ({ strValue, intValue2 }) =>
      wearOther(strValue, ATT.net_guanghuan_res, DataAPI.getGuangHuanLevel(intValue2)),
  },
})
