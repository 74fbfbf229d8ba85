// What the player and others wear beside their equipment: footprints, halos, titles, the wardrobe.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import type { CritterType } from '../../world/CritterConst'
import { ArrayUtils } from '../ArrayUtils'
import { DataAPI } from '../DataAPI'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import { GameAPI } from '../GameAPI'
import { handle, onDone, onMessage } from '../handlers'
import { critterManager, mapManager, uiManager } from '../needs.handlers'

const bus = EventUtils.instance
const PET: CritterType.PET = 104

interface Look {
  res?: number
}
/** What somebody wears who has taken the look off. */
const NONE: Look = { res: 0 }

// ---- footprints and halos ----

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
  const figure = critterManager.getCritter(id)
  const look = row?.res ?? 0
  if (figure && figure.getAttValue(att) !== look) figure.setAttValue(att, look)
}

onDone(ProtoId.S_334, ({ intValue: level, intValue2: rank }) => {
  GameAPI.setPlayerValue(ATT.net_zuJiLevel, level)
  GameAPI.setPlayerValue(ATT.net_zuJiHuanHuaRank, rank)
  wearFoot(DataManager.getData('ZujiCfg', level))
  bus.emit(EventType.ZUJI_UPLV)
})
onDone(ProtoId.S_335, ({ intValue: rank }) => {
  GameAPI.setPlayerValue(ATT.net_zuJiHuanHuaRank, rank)
  wearFoot(DataAPI.getZujiByLevel(rank) ?? NONE)
  bus.emit(EventType.ZUJI_HUANHUA)
})
onDone(ProtoId.S_336, ({ strValue, intValue2 }) =>
  wearOther(strValue, ATT.net_foot, DataAPI.getZujiByLevel(intValue2)),
)
onDone(ProtoId.S_350, ({ intValue: level, intValue2: type }) => {
  GameAPI.setPlayerValue(ATT.net_guanghuan_lv_key, level)
  GameAPI.setPlayerValue(ATT.net_guanghuan_huanhua_type, type)
  wearHalo(DataManager.getData('GuangHuanCfg', level))
  bus.emit(EventType.GUANGHUAN_LV_UP)
})
onDone(ProtoId.S_351, ({ intValue: type }) => {
  GameAPI.setPlayerValue(ATT.net_guanghuan_huanhua_type, type)
  wearHalo(DataAPI.getGuangHuanLevel(type) ?? NONE)
  bus.emit(EventType.GUANGHUAN_HUANHUA)
})
onDone(ProtoId.S_352, ({ strValue, intValue2 }) =>
  wearOther(strValue, ATT.net_guanghuan_res, DataAPI.getGuangHuanLevel(intValue2)),
)

// ---- titles ----

function titlesChanged(): void {
  GameAPI.self?.updateAttValue(ATT.net_title)
  bus.emit(EventType.TITLE_CHANGE)
}

onMessage(ProtoId.S_721, message => {
  if (message.id !== GameAPI.selfId) return void bus.emit(EventType.TITLE_CHANGE)
  GameAPI.selfData?.getNewTitle(message)
  titlesChanged()
})
onMessage(ProtoId.S_722, message => {
  GameAPI.selfData?.setTitleStatus(message)
  titlesChanged()
})
onMessage(ProtoId.S_724, message => {
  GameAPI.selfData?.delTitle(message)
  titlesChanged()
})
onDone(ProtoId.S_728, message => GameAPI.selfData?.titleStarChange(message))

// Another figure's titles. A partner has a plain list; a player keeps empty places between the worn ones.
onMessage(ProtoId.S_723, ({ strValue: who, strValue2: title, intValue: status, intValue2: place }) => {
  const figure = critterManager.getCritter(who)
  if (!figure) return
  const text = String(figure.getAttValue(ATT.net_title) ?? '')
  let titles = text ? text.split(',') : []
  if (figure.type === PET) {
    if (status === 1) titles.push(title)
    else ArrayUtils.removeByValue(titles, title)
  } else if (status === 1) titles[place] = title
  else titles = titles.map(worn => (worn === title ? '' : worn))
  figure.setAttValue(ATT.net_title, titles.join(','))
})

// ---- wardrobe ----

onDone(ProtoId.S_751, ({ intValue }) => {
  if (intValue) GameAPI.selfData?.clothesTransfromList.push(intValue)
  bus.emit(EventType.CLOTHESPRESSTRANSFORM_JH)
})
onDone(ProtoId.S_752, ({ strValue: skin }) => {
  const look = DataManager.getData('FashionTransfromCfg', skin)?.res ?? 0
  GameAPI.setPlayerValue(ATT.net_clothespresstransform_res, look)
  if (GameAPI.selfData) {
    GameAPI.selfData.clothesTransfromHuanHuaid = skin
    mapManager.updateCritterModel(GameAPI.selfData.critterData)
  }
  bus.emit(EventType.CLOTHESPRESSTRANSFORM_HH)
})
onDone(ProtoId.S_755, message => {
  GameAPI.selfData?.fashionChange(message)
  bus.emit(EventType.FASHION_CHANGE)
})
onDone(ProtoId.S_758, ({ intValue: pet, strValue: time }) => {
  if (pet) {
    GameAPI.selfData?.clothesPetList.push(pet)
    GameAPI.selfData?.clothesPetTimeList.push(time)
  }
  bus.emit(EventType.CLOTHESPRESSPET_JH)
})
onDone(ProtoId.S_759, ({ intValue }) => {
  if (GameAPI.selfData) GameAPI.selfData.clothesPetHuanHuaid = intValue
  bus.emit(EventType.CLOTHESPRESSPET_HH)
})
onDone(ProtoId.S_760, ({ usePetId, pets }) => {
  const self = GameAPI.selfData
  if (self) {
    self.clothesPetHuanHuaid = usePetId
    self.clothesPetList.splice(0, Infinity, ...pets.map(pet => pet.intValue))
    self.clothesPetTimeList.splice(0, Infinity, ...pets.map(pet => pet.strValue))
  }
  if (!pets.length) uiManager.showPanel('PetTimeEndPop')
  bus.emit(EventType.CLOTHESPRESSPET_HH)
  bus.emit(EventType.CLOTHESPRESSPET_JH)
})
handle(ProtoId.S_753, () => {})
