import { COLOR_CONST } from '../../config/enums'
import { format, Lang } from '../../config/Lang'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { type ComparedLine, MagicManager } from '../../core/MagicManager'
import { Row } from '../../engine/page/View'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import ItemCell from '../../items/cells/ItemCell'
import { ItemConst, ItemIndex } from '../../items/things/ItemConst'
import { getItemColor } from '../../items/things/names'
import { getItemInfo } from '../../items/things/queries'
import { getItemName } from '../../items/things/rows'
import type { Item } from '../../items/things/stock'
import AttrBaseComp from '../../ui/costs/AttrBaseComp'
import GoodsCostComp from '../../ui/costs/GoodsCostComp'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { hasWindow } from '../../ui/panels/windows'
import { PopManager } from '../../ui/questions/PopManager'
import { TabComp } from '../../ui/widgets/TabComp'
import { getGemOpenData } from '../levels/queries'
import type BaoshiPopPanel from './BaoshiPopPanelUI'
import {
  betterThan,
  canRaise,
  checkBaoshi,
  fillSlot,
  GEMS_CHANGE,
  gemOf,
  gemsInBag,
  holesOf,
  isDue,
  isNextToOpen,
  nextGem,
  openHole,
  openingCost,
  raiseGem,
  raiseSlot,
  setGem,
  takeOut,
} from './gems'
import { fits, GEAR, type Hole, LAST_HOLE, SLOTS, totals, UNIVERSAL } from './rules'
import type { EquipGemRow } from './tables'

/** The types of gems on each tab: the ordinary ones, and the universal one. */
const groups = [[1, 2, 3], [UNIVERSAL]] as const

interface SlotData {
  container: number
  slot: number
  isDue: boolean
}

function levelText({ container, slot }: SlotData): string {
  const [ordinary, universal] = totals(holesOf(container, slot), gemOf)
  if (ordinary && universal) return format(Lang.baoshi_6, ordinary, universal)
  if (ordinary) return format(Lang.baoshi_7, ordinary)
  return universal ? format(Lang.baoshi_8, universal) : ''
}

class SlotRow extends Row<SlotData> {
  readonly cell = this.part('cell', ItemCell)
  readonly emptyPicture = this.sprite('what')
  readonly levels = this.rich('levels')

  show(place: SlotData): void {
    const worn = getItemInfo(place.slot, ItemIndex.equip)
    this.cell.init(worn, { isAuto: false, showBinded: false })
    this.emptyPicture.node.active = !worn
    this.emptyPicture.frame = ItemConst.rolePlaceImgs[place.slot] ?? ''
    this.levels.text = levelText(place)
    RedPointManager.showOrHideRed(this.node, place.isDue)
  }
}

interface HoleData extends Hole {
  /** Whether the hole can be opened, or one of the listed gems would fit. */
  isDue: boolean
  /** Replaces the gem in the hole. */
  change(gem: Item): void
}

class HoleRow extends Row<HoleData> {
  readonly cell = this.part('cell', ItemCell)
  readonly lock = this.child('lock')
  readonly change = this.child('img_change')
  readonly arrow = this.child('img_arrow')
  readonly name = this.label('name')
  #better: Item | undefined

  override onLoad(): void {
    this.click('img_change', () => this.#better && this.data.change(this.#better))
  }

  show({ isOpen, itemId, isDue: hasDot }: HoleData): void {
    this.#better = itemId ? betterThan(itemId) : undefined
    this.cell.init(itemId ? { id: itemId, count: 1 } : null, {
      isAuto: false,
      showCount: false,
      showBinded: false,
    })
    this.lock.active = !isOpen
    this.change.active = !!this.#better
    this.arrow.active = !this.#better && canRaise(itemId)
    this.name.text = itemId ? getItemName(itemId) : ''
    this.name.color = itemId ? getItemColor(itemId) : ''
    RedPointManager.showOrHideRed(this.node, hasDot)
  }
}

/** The attributes of the gem's next level, with their gains; at the highest level those of the gem itself. */
function gainsTo(gem: EquipGemRow, next: EquipGemRow | undefined): ComparedLine[] {
  const lines = MagicManager.getCompareMagicAttr((next ?? gem).magics, (next ?? gem).magicsPars)
  if (!next) return lines
  const gains = MagicManager.getCompareMagicAttr(gem.magics, gem.magicsPars, next.magics, next.magicsPars)
  return lines.map((line, i) => ({ ...line, change: gains[i]?.change }))
}

interface BagGem {
  gem: Item
  /** Whether the slot has a free hole for it. */
  fits: boolean
  /** Called when the player chooses the gem. */
  onChoose(): void
}

class GemRow extends Row<BagGem> {
  readonly cell = this.part('cell', ItemCell)
  readonly name = this.label('name')

  override onLoad(): void {
    this.click('', () => this.data.onChoose())
  }

  show({ gem, fits: hasHole }: BagGem): void {
    this.cell.init(gem, { isAuto: false, showBinded: false })
    this.name.text = getItemName(gem.id)
    this.name.color = hasHole ? getItemColor(gem.id) : COLOR_CONST.GRAY
  }
}

/** The page on which gems are put into equipment slots. */
export default class BaoshiView extends UIBase {
  readonly slots = this.list('slots', SlotRow)
  readonly holes = this.list('holes', HoleRow)
  readonly groups = this.part('groups', TabComp)
  readonly gems = this.list('gems', GemRow)
  readonly attributes = this.child('attributes')
  readonly attrNow = this.part('attributes/attrNow', AttrBaseComp)
  readonly attrNext = this.part('attributes/attrNext', AttrBaseComp)
  readonly imgMax = this.child('attributes/imgMax')
  readonly opening = this.child('opening')
  readonly txtOpen = this.label('opening/txtOpen')
  readonly cost = this.part('opening/cost', GoodsCostComp)
  readonly btnOut = this.button('btnOut', () => takeOut(...this.#at))
  readonly btnUp = this.button('btnUp', () =>
    UIManager.instance?.showPanel(PANEL_ID.BaoShiPopPanel, { itemId: this.#hole.itemId }),
  )
  readonly btnSet = this.button('btnSet', () => this.#chosen && setGem(...this.#at, this.#chosen))
  readonly btnOpen = this.button('btnOpen', () => openHole(...this.#at))
  readonly btnFill = this.button('btnFill', () => fillSlot(this.weidu, this.slots.selectedId))
  readonly btnUpAll = this.button('btnUpAll', () => raiseSlot(this.weidu, this.slots.selectedId))
  readonly btnRule = this.button('btnRule', () => PopManager.openRule(Lang.baoshi_4))
  readonly btnTower = this.button('btnTower', () => UIManager.instance?.showPanel(PANEL_ID.BaoShiTaPanel))
  weidu: number = GEAR
  /** The id of the gem in the bag that the player has chosen. It stays chosen when the list changes. */
  #wanted = ''

  get #at(): [container: number, slot: number, hole: number] {
    return [this.weidu, this.slots.selectedId, this.holes.selectedId]
  }
  get #hole(): Hole {
    return this.holes.selected ?? { isOpen: 0, itemId: '' }
  }
  get #chosen(): Item | undefined {
    return this.gems.selected?.gem
  }

  override onLoad(): void {
    super.onLoad()
    this.btnTower.node.active = hasWindow(PANEL_ID.BaoShiTaPanel)
    this.slots.selectedCallBack = () => {
      this.#drawHoles()
      this.holes.select(0)
    }
    this.holes.selectedCallBack = () => this.#drawDetail()
    this.gems.selectedCallBack = () => this.#drawDetail()
    this.groups.onSelectCb = () => {
      this.#wanted = ''
      this.#drawHoles()
    }
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.ITEM_CHANGE, () => this.draw())
    events.addEvent(GEMS_CHANGE, () => this.draw())
    events.addEvent(EventType.EVENT_BAOSHI_UPLVSEND, () => raiseGem(...this.#at, this.#updatePop))
    // the small window raises the gem that is chosen on this page, so that it closes with the page
    this.own(() => UIManager.instance?.closePanel(PANEL_ID.BaoShiPopPanel))
  }

  override refresh({
    weidu = GEAR,
    selectIndex = 0,
  }: {
    weidu?: number | string
    selectIndex?: number | string
  } = {}): void {
    // links give numbers as texts
    this.weidu = Number(weidu)
    this.#drawSlots()
    this.groups.open(0)
    this.slots.select(Number(selectIndex))
  }

  readonly #updatePop = (): void =>
    UIManager.instance?.getPanelByName<BaoshiPopPanel>(PANEL_ID.BaoShiPopPanel)?.upSuccess()

  /** Redraws the page without changing what is chosen. */
  override draw(): void {
    if (this.slots.selectedId < 0) return
    this.#drawSlots()
    this.#drawHoles()
  }

  #drawSlots(): void {
    const [, due] = checkBaoshi(this.weidu)
    this.slots.data = Array.from({ length: SLOTS }, (_, slot) => ({
      container: this.weidu,
      slot,
      isDue: due[slot] ?? false,
    }))
  }

  #drawHoles(): void {
    const slot = this.slots.selectedId
    const holes = holesOf(this.weidu, slot)
    const gems = gemsInBag(this.weidu, groups[this.groups.selectIndex] ?? groups[0])
    const isFor = (item: Item, hole: number) => {
      const gem = gemOf(item.id)
      return !!gem && !holes[hole]?.itemId && fits(gem, holes, hole, gemOf)
    }
    this.holes.data = holes.map((state, hole) => ({
      ...state,
      isDue: gems.some(gem => isFor(gem, hole)) || (!state.isOpen && isDue(this.weidu, slot, hole)),
      change: gem => setGem(this.weidu, slot, hole, gem),
    }))
    this.gems.data = gems.map(gem => ({
      gem,
      fits: holes.some((_, hole) => isFor(gem, hole)),
      onChoose: () => {
        this.#wanted = gem.id
      },
    }))
    const wanted = gems.findIndex(({ id }) => id === this.#wanted)
    const fitting = this.gems.data.findIndex(row => row.fits)
    // shows the chosen gem, or else the first one that fits
    this.gems.select(wanted < 0 ? Math.max(0, fitting) : wanted)
  }

  #drawDetail(): void {
    const [container, slot, hole] = this.#at
    const { isOpen, itemId } = this.#hole
    const gem = gemOf(itemId)
    const next = gem && nextGem(gem)
    this.attributes.active = !!gem
    if (gem) {
      this.attrNow.init(gem.magics, gem.magicsPars)
      this.attrNext.show(gainsTo(gem, next))
    }
    this.imgMax.active = !!gem && !next
    this.btnOut.node.active = !!gem
    this.btnUp.node.active = !!next
    const chosen = this.#chosen
    const needsUniversal = hole === LAST_HOLE && gemOf(chosen?.id ?? '')?.gemType !== UNIVERSAL
    // a gem that doesn't fit for another reason can be tried: the server's refusal names those that fit
    this.btnSet.node.active = isOpen === 1 && !gem && !!chosen && !needsUniversal

    const mayOpen = isNextToOpen(this.holes.data, hole)
    const cost = mayOpen && openingCost(container, slot, hole)
    this.btnOpen.node.active = mayOpen
    this.cost.init(cost ? [cost] : [])
    this.opening.active = !gem
    if (isOpen && needsUniversal) this.txtOpen.text = '此孔位可镶嵌全能宝石'
    else if (isOpen) this.txtOpen.text = chosen ? `待镶嵌：${getItemName(chosen.id)}` : Lang.baoshi_3
    else if (hole === LAST_HOLE)
      this.txtOpen.text = format(Lang.baoshi_1, getGemOpenData(container, slot)?.totalLevel ?? 0)
    else this.txtOpen.text = mayOpen ? '' : '需先解锁上一个孔位'
  }
}
