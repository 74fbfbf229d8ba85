// Which model resource a piece of equipment or a fashion has on a body.
import { HAT_DEFAULT_RES } from '../config/constants'
import { DataManager } from '../config/DataManager'
import { Const } from '../config/enums'
import { itemManager } from '../needs/itemManager'
import { GameAPI } from './GameAPI'
import { MyLog } from './MyLog'

type Id = string | number

/** The places of the hat and the shield in their container. */
const HAT = 0
const SHIELD = 1

export const nakedBody = (gender: number): number =>
  gender === 0 ? Const.DEFAULT_NONE_CLOTH_GIRL : Const.DEFAULT_NONE_CLOTH_BOY

export const simpleBody = (gender: number): number =>
  gender === 0 ? Const.EASY_CLOTH_GIRL : Const.EASY_CLOTH_BOY

export const hair = (gender = GameAPI.me.gender): number => HAT_DEFAULT_RES[gender] ?? 0

/** 0 when the piece has no model. */
export function equipModel(id: Id, job = GameAPI.me.job, gender = GameAPI.me.gender): number {
  return Number(DataManager.getData('EquipCfg', id)?.resId?.[job]?.[gender]) || 0
}

export function clothesModel(id: Id, job = GameAPI.me.job, gender = GameAPI.me.gender): number {
  return equipModel(id, job, gender) || nakedBody(gender)
}

export function ownHat(): number {
  const worn = itemManager.idInSlot('doulihudun', HAT)
  return worn ? equipModel(worn) : hair()
}
export function ownShield(): number {
  const worn = itemManager.idInSlot('doulihudun', SHIELD)
  return worn ? equipModel(worn) : 0
}

/** Fashions of the types 0 and 1 have a model for each gender; other ids may be those of equipment. */
export function fashionModel(id: Id, gender = GameAPI.me.gender, job = GameAPI.me.job): number {
  const fashion = DataManager.getData('FashionCfg', id)
  if (!fashion) return equipModel(id, job, gender) || Number(DataManager.getData('EquipCfg', id)?.resId) || 0
  if (fashion.type !== 0 && fashion.type !== 1) return 0
  if (fashion.resgirl && fashion.resboy) return Number(gender === 0 ? fashion.resgirl : fashion.resboy)
  MyLog.error('时装配置错误！！！', id)
  return 0
}

export function fashionScale(model: Id): number {
  const wears = (row: { resboy?: unknown; resgirl?: unknown }) =>
    [row.resboy, row.resgirl].some(res => String(res) === String(model))
  return Number(DataManager.getDatas('FashionCfg')?.find(wears)?.scale) || 1
}
