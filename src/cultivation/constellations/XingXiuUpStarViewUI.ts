import { ATT } from '../../config/ATT'
import { COLOR_CONST, LEVLE_FORMAT } from '../../config/enums'
import { DataAPI } from '../../core/DataAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { mark } from '../../engine/page/PageSkin'
import type { Touch } from '../../engine/touch'
import BagCell from '../../items/bag/BagCell'
import { ItemIndex } from '../../items/things/ItemConst'
import { getItemInfo } from '../../items/things/queries'
import { showWorn } from '../../items/worn/wornSlot'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { PopManager } from '../../ui/questions/PopManager'
import { TipsComp } from '../../ui/tips/TipsComp'
import GrowthBox from '../growth/GrowthBox'
import { canStep } from '../growth/growing'
import { getXingXiuTypes, isOpen, MAX_STARS } from './queries'
import { suitText } from './suitText'
import { constellations } from './track'
import { countExchanges } from './XingNengDuiHuanPanelUI'

/** The names of the seven constellations. */
export const names = ['贪狼', '巨门', '禄存', '文曲', '廉贞', '武曲', '破军']
/** The names of a constellation's four pieces. */
const PIECES = ['星盘', '星佩', '星幡', '星灯']
const SLOTS = [1, 2, 3, 4]
/** The row of `LangCfg` with the rules. */
const RULES = 31

/** The page that lights the stars of a constellation, with its four pieces of gear and their set bonus. */
export default class XingXiuUpStarView extends UIBase {
  readonly stars = names.map((name, i) => {
    const path = `tab/t${i + 1}`
    this.label(`${path}/txtName`).text = name
    return {
      type: i + 1,
      button: this.button(path, () => this.#choose(i + 1)),
      txtLv: this.label(`${path}/txtLv`),
    }
  })
  readonly slots = SLOTS.map(n => ({
    cell: this.part(`things/cell${n}/ItemCell`, BagCell),
    tip: this.part(`things/cell${n}/ItemCell`, TipsComp),
    imgLock: this.sprite(`things/cell${n}/imgLock`),
    txtLock: this.label(`things/cell${n}/txtLock`),
  }))
  readonly box = this.part('box', GrowthBox)
  readonly btnSuit = this.button('btnSuit', () => this.#showSuit())
  readonly suitNode = this.child('suitNode')
  readonly suitTexts = ['richCurName', 'richCurAtt', 'richNextName', 'richNextAtt'].map(part =>
    this.rich(`suitNode/${part}`),
  )
  readonly btnRule = this.button('btnRule', () => PopManager.openRule(DataAPI.getLang(RULES)))
  readonly txtLink = this.button('txtLink', () =>
    UIManager.instance?.showOrHidePanel(PANEL_ID.XingNengDuiHuanPanel),
  )
  readonly txtCount = this.label('txtCount')
  /** The chosen constellation, from 1. */
  xingXiuType = 1

  override onLoad(): void {
    super.onLoad()
    this.box.follow({
      track: constellations,
      branch: () => String(this.xingXiuType),
      request: () => ({ branch: this.xingXiuType }),
      isNewTier: stars => stars === MAX_STARS,
      words: stars => ({
        name: names[this.xingXiuType - 1] ?? '',
        level: `${stars}${LEVLE_FORMAT.XING}`,
        stars,
        step: '升 星',
      }),
      afterDraw: () => this.#drawConstellations(),
    })
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.WEIDUI_CHANGE, changed => {
      if (this.node.running && changed.includes(ItemIndex.xingxiuEquip)) this.#drawConstellations()
    })
    events.addEvent(EventType.ATTR_CHANGE, changes => {
      if (ATT.att_xingneng_count in changes) this.#showExchanges()
    })
    events.addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => this.#hideSuit(touch))
  }

  /** Opens with the last constellation that the player has unlocked. */
  override refresh(): void {
    this.suitNode.active = false
    const lastOpen = names.findLastIndex((_, i) => isOpen(i + 1))
    this.xingXiuType = Math.max(0, lastOpen) + 1
    super.refresh()
  }
  override draw(): void {
    this.box.draw()
    this.#showExchanges()
  }

  #choose(type: number): void {
    if (!isOpen(type)) return
    this.xingXiuType = type
    this.suitNode.active = false
    this.box.draw()
  }

  #drawConstellations(): void {
    const stars = GameAPI.me.xingXiuData
    for (const { type, button, txtLv } of this.stars) {
      mark(button.node, 'on', type === this.xingXiuType)
      mark(button.node, 'far', !isOpen(type))
      mark(button.node, 'news', isOpen(type) && canStep(constellations, String(type)))
      button.interactable = isOpen(type)
      txtLv.text = `${stars[type] ?? 0}星`
    }
    const rows = getXingXiuTypes().get(this.xingXiuType) ?? []
    for (const [i, { cell, tip, imgLock, txtLock }] of this.slots.entries()) {
      const { place = -1, lv = 0 } = rows[i] ?? {}
      const item = getItemInfo(place, ItemIndex.xingxiuEquip)
      const isLocked = !item && (stars[this.xingXiuType] ?? 0) < lv
      showWorn(cell, tip, [ItemIndex.xingxiuEquip, place], item)
      imgLock.frame = isLocked ? 'com_lock' : ''
      imgLock.node.active = isLocked
      txtLock.text = isLocked ? `${lv}星解锁` : (PIECES[i] ?? '')
    }
  }

  #showExchanges(): void {
    const { left, limit } = countExchanges()
    this.txtCount.text = `(${left}/${limit})`
    this.txtCount.color = left ? COLOR_CONST.GREEN : COLOR_CONST.RED
  }

  #showSuit(): void {
    this.suitNode.active = !this.suitNode.active
    for (const [i, text] of suitText(this.xingXiuType).flat().entries()) {
      const part = this.suitTexts[i]
      if (part) part.text = text
    }
  }
  #hideSuit(touch: Touch): void {
    if (this.node.running && !touch.isOn(this.btnSuit.node) && !touch.isOn(this.suitNode))
      this.suitNode.active = false
  }
}
