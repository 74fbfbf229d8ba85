// Finds the model resources with which equipment and fashion appear on a body.
import { HAT_DEFAULT_RES } from '../config/constants'
import { DataManager } from '../config/DataManager'
import { Const } from '../config/enums'
import { itemManager } from '../needs/itemManager'
import { GameAPI } from './GameAPI'
import { MyLog } from './MyLog'

type Id = string | number

/** The gender of women; that of men is 1. */
const FEMALE = 0
/** The slots of the hat and the shield in their container. */
const HAT_SLOT = 0
const SHIELD_SLOT = 1

/** The model of a body without clothes. */
export const nakedBody = (gender: number): number =>
  gender === FEMALE ? Const.DEFAULT_NONE_CLOTH_GIRL : Const.DEFAULT_NONE_CLOTH_BOY

/** The model that replaces other players' bodies if the player wants them simple. */
export const simpleBody = (gender: number): number =>
  gender === FEMALE ? Const.EASY_CLOTH_GIRL : Const.EASY_CLOTH_BOY

/** The model of the hair, which shows without a hat. */
export const hair = (gender = GameAPI.me.gender): number => HAT_DEFAULT_RES[gender] ?? 0

/** The model of a piece of equipment; 0 if it has none. */
export function equipModel(id: Id, job = GameAPI.me.job, gender = GameAPI.me.gender): number {
  return Number(DataManager.getData('EquipCfg', id)?.resId?.[job]?.[gender]) || 0
}

export function clothesModel(id: Id, job = GameAPI.me.job, gender = GameAPI.me.gender): number {
  return equipModel(id, job, gender) || nakedBody(gender)
}

export function ownHat(): number {
  const worn = itemManager.idInSlot('doulihudun', HAT_SLOT)
  return worn ? equipModel(worn) : hair()
}
export function ownShield(): number {
  const worn = itemManager.idInSlot('doulihudun', SHIELD_SLOT)
  return worn ? equipModel(worn) : 0
}

/** The types of fashions that are worn on the body. Others, such as titles, have no model. */
const CLOTHES = 0
const WEAPON = 1

/** The model of a fashion for a gender; 0 if it has none. The id may also be one of equipment. */
export function fashionModel(id: Id, gender = GameAPI.me.gender, job = GameAPI.me.job): number {
  const fashion = DataManager.getData('FashionCfg', id)
  if (!fashion) {
    // some pieces have a single model for all jobs and genders
    return equipModel(id, job, gender) || Number(DataManager.getData('EquipCfg', id)?.resId) || 0
  }
  if (fashion.type !== CLOTHES && fashion.type !== WEAPON) return 0
  if (fashion.resgirl && fashion.resboy) return Number(gender === FEMALE ? fashion.resgirl : fashion.resboy)
  MyLog.error('时装配置错误！！！', id)
  return 0
}

/** The scale at which a fashion model is drawn, 1 by default. */
export function fashionScale(model: Id): number {
  const wears = (row: { resboy?: unknown; resgirl?: unknown }) =>
    [row.resboy, row.resgirl].some(res => String(res) === String(model))
  return Number(DataManager.getDatas('FashionCfg')?.find(wears)?.scale) || 1
}
