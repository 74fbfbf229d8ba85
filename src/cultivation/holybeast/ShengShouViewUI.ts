import '../growth/looks.css'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST, LEVLE_FORMAT } from '../../config/enums'
import type { Row as RowOf } from '../../config/tables'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { HtmlUtils } from '../../core/HtmlUtils'
import { grouped, rows } from '../../core/rowQueries'
import { Row } from '../../engine/page/View'
import BagCell from '../../items/bag/BagCell'
import { getShengShouSuitDataByType } from '../../items/sets/stages'
import { ItemIndex } from '../../items/things/ItemConst'
import { getAllItemCountById } from '../../items/things/queries'
import { getEquipConfigById } from '../../items/things/rows'
import { showWorn, wornIn } from '../../items/worn/wornSlot'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { TipsComp } from '../../ui/tips/TipsComp'
import GrowthBox from '../growth/GrowthBox'
import { levelOf } from '../growth/growing'
import LookStage from '../growth/LookStage'
import { beadsOf, holyBeast } from './track'

interface Beast {
  type: number
  /** The rows of its four slots. The first row also says when the beast joins the player. */
  cfgs: readonly RowOf<'ShengShouOpenCfg'>[]
  /** The beast has joined the player. */
  open: boolean
  /** The highest tier of gear that suits the beast now. */
  jiewear: number
}

class BeastRow extends Row<Beast> {
  readonly icon = this.sprite('icon')
  readonly txtJie = this.label('txtJie')

  show({ cfgs: [first], open, jiewear }: Beast): void {
    this.icon.show({ icon: first?.icon ?? '', color: open ? (first?.color ?? '') : '#6d7a78' })
    this.txtJie.text = open ? `${jiewear}阶` : `${first?.star ?? 0}星开启`
  }
}

const SLOTS = [0, 1, 2, 3]
/** The shop's offer of taming beads. */
const BEAD_OFFER = 'S2_302701'

/** The page of the four holy beasts (圣兽). They join the player one after the other, each with its own gear. */
export default class ShengShouView extends UIBase {
  readonly stage = this.part('stage', LookStage)
  readonly kinds = this.list('list', BeastRow)
  readonly box = this.part('box', GrowthBox)
  readonly cells = SLOTS.map(n => this.part(`gear/cell${n}/DragCell`, BagCell))
  readonly tips = SLOTS.map(n => this.part(`gear/cell${n}`, TipsComp))
  readonly txtCurSkill = this.rich('gear/txtCurSkill')
  readonly txtNextSkill = this.rich('gear/txtNextSkill')
  readonly txtGet = this.button('txtGet', getPoints)
  /** The chosen beast, which stays chosen when the page is opened again. */
  #index = 0

  override onLoad(): void {
    super.onLoad()
    this.kinds.selectedCallBack = (_row, index) => {
      this.#index = index
      this.#drawBeast()
    }
    this.box.follow({
      track: holyBeast,
      words: star => ({
        name: '圣兽',
        level: this.#levelText(star),
        stars: star % 10,
        step: star ? '升级' : '激活',
      }),
      // the tenth star already shows the next tier
      isNewTier: star => star % 10 === 0,
      afterDraw: (star, { next }) => {
        // taming points are of no use at the highest star
        this.txtGet.node.active = next !== undefined
        this.#drawBeasts(star)
      },
    })
    EventProxy.create(this.node).addEvent(EventType.ITEM_CHANGE, () => this.#drawBeast())
  }
  override draw(): void {
    this.box.draw()
  }

  /** The level in the picture font. After the tenth star it shows the next tier with 0 stars, except at the highest. */
  #levelText(star: number): string {
    const tier = DataManager.getData('ShengShouUpCfg', star)?.level ?? 1
    const { JIE, XING } = LEVLE_FORMAT
    if (!DataManager.getData('ShengShouUpCfg', star + 1)) return `${tier}${JIE}10${XING}`
    return `${star && star % 10 === 0 ? tier + 1 : tier}${JIE}${star % 10}${XING}`
  }

  #drawBeasts(star: number): void {
    const { equipLevel = [] } = DataManager.getData('ShengShouUpCfg', star) ?? {}
    const groups = [...grouped(rows('ShengShouOpenCfg'), ({ type }) => type)]
    this.kinds.data = groups.map(([type, cfgs], i) => ({
      type,
      cfgs,
      open: star >= (cfgs[0]?.star ?? 0),
      jiewear: equipLevel[i] ?? 0,
    }))
    this.kinds.selectedId = this.#index
    this.#drawBeast()
  }

  #drawBeast(): void {
    const beast = this.kinds.data[this.#index]
    const first = beast?.cfgs[0]
    if (!beast || !first) return
    const { tips = '' } = DataManager.getData('ShengShouUpCfg', levelOf(holyBeast)) ?? {}
    this.stage.show({ name: first.name, beast: first.resId, hint: tips })
    const tiers = SLOTS.map(n => {
      const slot = [ItemIndex.shengshou, beast.cfgs[n]?.place ?? -1] as const
      const item = wornIn(slot)
      const [cell, tip] = [this.cells[n], this.tips[n]]
      if (cell && tip) showWorn(cell, tip, slot, item)
      return item ? Number(getEquipConfigById(item.id)?.itemLv ?? 0) : 0
    })
    // the piece of the lowest tier decides which skill the beast has; an empty slot counts as tier 0
    const skillLevel = Math.min(...tiers)
    this.txtCurSkill.text = skillText(beast.type, skillLevel, skillLevel)
    this.txtNextSkill.text = skillText(beast.type, skillLevel + 1, skillLevel)
  }
}

/** Opens the window for using beads, or the shop if the player has none. */
function getPoints(): void {
  const beads = [...beadsOf(DataManager.getGlobalPars('shengshouExpConsume')).keys()]
    .map(id => ({ id, count: getAllItemCountById(id) }))
    .find(({ count }) => count > 0)
  if (beads) UIManager.instance?.showPanel(PANEL_ID.UseXunShouZhuPop, beads)
  else UIManager.instance?.showPanel(PANEL_ID.ShopBuyPanel, { shopId: BEAD_OFFER, count: 1 })
}

/** The text for a level of a beast's skill, which is grey if the beast hasn't reached that level. */
function skillText(type: number, level: number, current: number): string {
  if (!level) return '穿戴4件装备激活技能'
  const suit = getShengShouSuitDataByType(`${type}${level}`)
  if (!suit) return HtmlUtils.setColor('已满级', COLOR_CONST.GREEN)
  const text = `${suit.suitname}:${suit.skilldesc}`
  if (current >= level) return HtmlUtils.setColor(text, COLOR_CONST.GREEN)
  return HtmlUtils.setColor(`${text} ${HtmlUtils.setColor('(未激活)', '#ff0202')}`, COLOR_CONST.GRAY)
}
