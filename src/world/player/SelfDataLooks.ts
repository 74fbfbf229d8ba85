import type {
  EyePartner,
  FashionTime,
  GetNewTitle,
  Id,
  Level,
  LoginCheckResponse,
  LoginInitResponse,
  LoginPrepareResponse,
  OwnedFashion,
  OwnedTitle,
  TitleStatus,
} from '../../../protocol/codec'
import { ATT } from '../../config/ATT'
import { ArrayUtils } from '../../core/ArrayUtils'
import { DataAPI } from '../../core/DataAPI'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { SelfDataGrowth } from './SelfDataGrowth'

interface Title {
  id: string
  /** 1 for a worn title. */
  status: number
  /** The slot in which the title is worn, or -1. */
  index: number
  star: number
  /** Server time when the title expires, or -1 if it doesn't. */
  invaildTime: number
}

interface Fashion {
  id: string
  /** Server time when the fashion expires, or -1 if it doesn't. */
  invaildTime: number
  fashion_star: number
}

const WORN = 1
/** Converts the time at which something expires; an empty text means never. */
const expiry = (time: string): number => (time === '' ? -1 : Number(time))

/** The player's looks and companions: titles, fashions, wings, treasures (fabao, 法宝), shapes, pets and the partner. */
export class SelfDataLooks extends SelfDataGrowth {
  titleList: Record<string, Title> = {}
  titleSlotCount = 1
  fashionMap: Record<string, Fashion> = {}

  // ---- wings and fabao ----

  wingStar = 0
  /** The tier of the wings; 0 without wings. */
  wingType = 0
  /** The kind of look that the player has chosen: 1 for a tier of wings, 2 for a skin. */
  wingHuanHuaType = 0
  /** The tier or skin that the player has chosen. */
  wingHuanHuaid = 0
  wingSkinList: number[] = []
  /** The levels of bonds by "type_subtype"; -1 for a bond that hasn't been formed. */
  wingFettesList: Record<string, number> = {}
  fabaoStar = 0
  /** The tier of the fabao; 0 without one. */
  fabaoType = 0
  /** The kind of look that the player has chosen: 1 for a tier of the fabao, 2 for a skin. */
  fabaoHuanHuaType = 0
  /** The tier or skin that the player has chosen. */
  fabaoHuanHuaid = 0
  fabaoSkinList: number[] = []
  /** The levels of the bonds of fabao, in the form of `wingFettesList`. */
  fabaoFettesList: Record<string, number> = {}

  // ---- wardrobe ----

  /** The pet that follows the player; 0 for none. */
  clothesPetHuanHuaid = 0
  /** The owned pets, and in the same order the times at which they leave. */
  clothesPetList: number[] = []
  clothesPetTimeList: string[] = []
  /** The shape that the player has taken on; empty for none. */
  clothesTransfromHuanHuaid = ''
  /** The owned shapes. */
  clothesTransfromList: number[] = []

  // ---- the partner ----

  /** The partner's level; 0 without a partner. */
  partnerId = 0
  /** 0 if the partner only attacks the player's targets; otherwise it attacks by itself. */
  partnerAttackType = 0
  /** 1 while the partner has fused with the player, otherwise 0. */
  partnerStatus = 0
  /** The skin that the partner wears; 0 for none. */
  partnerSkinId = 0
  partnerSkinList: Level[] = []

  protected initWardrobe(message: LoginPrepareResponse): void {
    const { titleList, fashions, petList, partner, shapeList } = message
    this.initTitle(titleList)
    this.initFashion(fashions)
    this.clothesPetList = petList.map(({ id }) => id)
    this.clothesPetTimeList = petList.map(({ until }) => until)
    this.clothesTransfromList = shapeList
    if (partner) this.#initPartner(partner)
  }

  #initPartner({ lv, attackType, status, skinId, skinlist }: EyePartner): void {
    this.partnerId = lv
    this.partnerAttackType = attackType
    this.partnerStatus = status
    this.partnerSkinId = Number(skinId)
    this.partnerSkinList = skinlist
  }

  /** Stores the player's wings and fabao. The bonds between them are stored by their own feature. */
  protected initWings(message: LoginCheckResponse): void {
    this.wingStar = message.wingStar
    this.wingType = message.wingType
    this.wingHuanHuaType = message.wingHuanHuaType
    this.wingHuanHuaid = message.wingHuanHuaId
    this.wingSkinList = message.wingSkins
    this.fabaoStar = message.faBaoStar
    this.fabaoType = message.faBaoType
    this.fabaoHuanHuaType = message.faBaoHuanHuaType
    this.fabaoHuanHuaid = message.faBaoHuanHuaId
    this.fabaoSkinList = message.faBaoSkins
  }

  protected initHalo({ guangHuanstar, guangHuanHuanHuaId: look }: LoginCheckResponse): void {
    this.critterData.setValue(ATT.net_guanghuan_lv_key, guangHuanstar)
    this.critterData.setValue(ATT.net_guanghuan_huanhua_type, look)
    const row = look ? DataAPI.getGuangHuanLevel(look) : undefined
    if (!row) return
    this.critterData.setValue(ATT.net_guanghuan_res, row.res)
    GameAPI.self?.updateGuangHuan()
  }

  protected initChosenLooks({ titleSlot, usePetId, usedSkinId }: LoginInitResponse): void {
    this.titleSlotCount = Math.max(1, titleSlot)
    this.clothesPetHuanHuaid = usePetId
    this.clothesTransfromHuanHuaid = usedSkinId
  }

  // ---- titles ----

  getTitle(id: string | number): Title | undefined {
    return this.titleList[id]
  }

  initTitle(list: OwnedTitle[]): void {
    for (const { id, status, place, star, until } of list)
      this.titleList[id] = { id, status, index: place, star, invaildTime: expiry(until) }
    this.refreshTitle()
  }

  /** Updates the attribute by which others see the worn titles: their ids by slot. */
  refreshTitle(): void {
    const worn: string[] = []
    for (const { id, status, index } of Object.values(this.titleList))
      if (status === WORN) ArrayUtils.put(worn, index, id)
    this.critterData.setValue(ATT.net_title, worn.join(','))
  }

  getNewTitle({ id: owner, title: id, slot, status, time }: GetNewTitle): void {
    if (owner !== this.id) return
    const index = Number(slot)
    if (status === WORN) this.#clearTitlePlace(index, id)
    this.titleList[id] = { id, status, index, star: 0, invaildTime: expiry(time) }
    this.refreshTitle()
  }

  setTitleStatus({ id, status, place }: TitleStatus): void {
    const title = this.titleList[id]
    if (!title) return
    if (status === WORN) this.#clearTitlePlace(place, id)
    title.status = status
    title.index = place
    this.refreshTitle()
  }

  /** Takes off the title in a slot, unless it is `except`, which the player is just putting on there. */
  #clearTitlePlace(index: number, except: string): void {
    const last = Object.values(this.titleList).find(
      title => title.status === WORN && title.index === index && title.id !== except,
    )
    if (last) Object.assign(last, { status: 0, index: -1 })
  }

  delTitle({ id }: Id): void {
    const title = this.titleList[id]
    delete this.titleList[id]
    if (title?.status === WORN) this.refreshTitle()
  }

  titleStarChange({ id, lv }: Level): void {
    const title = this.titleList[id]
    if (title) title.star = lv
    EventUtils.instance.emit(EventType.TITLE_STAR_CHANGE)
  }

  // ---- fashions ----

  getFashion(id: string | number): Fashion | undefined {
    return this.fashionMap[id]
  }

  initFashion(list: OwnedFashion[]): void {
    for (const { id, until, star } of list)
      this.fashionMap[id] = { id, invaildTime: Number(until), fashion_star: star }
  }

  /** Adds a fashion, or removes it if `until` is 0, since it has expired. */
  fashionChange({ id, until }: FashionTime): void {
    const invaildTime = Number(until)
    if (invaildTime) this.fashionMap[id] = { id, invaildTime, fashion_star: 0 }
    else delete this.fashionMap[id]
  }

  fashionStarChange({ id, lv }: Level): void {
    const fashion = this.fashionMap[id]
    if (fashion) fashion.fashion_star = lv
    EventUtils.instance.emit(EventType.FASHION_STAR_CHANGE)
  }
}
