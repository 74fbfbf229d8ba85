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

/** Something that is worn, grows by levels, and can look like another one of its levels or kinds. */
interface Worn {
  /** The figure's attributes: what it shows, the level, and which look the player has chosen. */
  shown: ATT
  level: ATT
  chosen: ATT
  ofLevel(level: number): Look | undefined
  ofChoice(choice: number): Look | undefined
  redraw(): void
  levelUp: string
  choice: string
}
const prints: Worn = {
  ...{ shown: ATT.net_foot, level: ATT.net_zuJiLevel, chosen: ATT.net_zuJiHuanHuaRank },
  ofLevel: level => DataManager.getData('ZujiCfg', level),
  ofChoice: DataAPI.getZujiByLevel,
  redraw: () => GameAPI.self?.updateModel(),
  ...{ levelUp: EventType.ZUJI_UPLV, choice: EventType.ZUJI_HUANHUA },
}
const halo: Worn = {
  ...{
    shown: ATT.net_guanghuan_res,
    level: ATT.net_guanghuan_lv_key,
    chosen: ATT.net_guanghuan_huanhua_type,
  },
  ofLevel: level => DataManager.getData('GuangHuanCfg', level),
  ofChoice: DataAPI.getGuangHuanLevel,
  redraw: () => GameAPI.self?.updateGuangHuan(),
  ...{ levelUp: EventType.GUANGHUAN_LV_UP, choice: EventType.GUANGHUAN_HUANHUA },
}

/** Gives the player the look of the row, when there is one and it is another. */
function wear({ shown, redraw }: Worn, row: Look | undefined): void {
  if (row?.res === undefined || row.res === GameAPI.getPlayerValue(shown)) return
  GameAPI.setPlayerValue(shown, row.res)
  redraw()
}

const grow = (worn: Worn) => (message: { intValue: number; intValue2: number }) => {
  GameAPI.setPlayerValue(worn.level, message.intValue)
  GameAPI.setPlayerValue(worn.chosen, message.intValue2)
  wear(worn, worn.ofLevel(message.intValue))
  bus.emit(worn.levelUp)
}
const choose = (worn: Worn) => (message: { intValue: number }) => {
  GameAPI.setPlayerValue(worn.chosen, message.intValue)
  wear(worn, worn.ofChoice(message.intValue) ?? NONE)
  bus.emit(worn.choice)
}
/** Another figure; without a row it loses its look. */
const seen = (worn: Worn) => (message: { strValue: string; intValue2: number }) => {
  const figure = CritterManager.instance.getCritterBase(message.strValue)
  const look = worn.ofChoice(message.intValue2)?.res ?? 0
  if (figure && figure.getAttValue(worn.shown) !== look) figure.setAttValue(worn.shown, look)
}

export default feature({
  messages: {
    [ProtoId.S_334]: grow(prints),
    [ProtoId.S_335]: choose(prints),
    [ProtoId.S_336]: seen(prints),
    [ProtoId.S_350]: grow(halo),
    [ProtoId.S_351]: choose(halo),
    [ProtoId.S_352]: seen(halo),
  },
})
