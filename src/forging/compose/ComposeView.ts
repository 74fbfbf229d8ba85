import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { Lang } from '../../config/Lang'
import { DataAPI } from '../../core/DataAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { Row } from '../../engine/page/View'
import { tween } from '../../engine/tween'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import ItemCell from '../../items/cells/ItemCell'
import { getItemColor } from '../../items/things/names'
import { getCfgById, getItemName } from '../../items/things/rows'
import { costText } from '../../ui/costs/costText'
import MoneyCostComp from '../../ui/costs/MoneyCostComp'
import NumberStepComp from '../../ui/costs/NumberStepComp'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { PopManager } from '../../ui/questions/PopManager'
import { followItems, playSuccess } from './pages'
import { type Group, RecipeTree, type Subgroup } from './RecipeTree'
import {
  canMake,
  currencyOf,
  dueRecipes,
  type Material,
  materialsOf,
  problemWith,
  recipeItems,
  unitPrice,
} from './recipes'
import { roundUp } from './rules'
import type { ComposeRow } from './tables'
import { offerCard } from './upgradeOffer'

/** The most lines that stay visible above a recipe when the list scrolls to it. */
const LINES_ABOVE = 6

/** A line of the list: a subgroup, or one of its recipes while it is open. */
type Line = { subgroup: Subgroup; recipe?: undefined } | { recipe: ComposeRow; subgroup?: undefined }

class GroupRow extends Row<Group> {
  show({ name, key }: Group): void {
    this.label('txt').text = name
    this.mark(
      'news',
      this.#page?.isDue(row => row.sortIndex === key),
    )
  }
  get #page(): ComposeView | null {
    return this.node.parent?.parent?.getComponent(ComposeView) ?? null
  }
}

class LineRow extends Row<Line> {
  readonly cell = this.part('cell', ItemCell)
  readonly name = this.label('name')
  readonly txtCount = this.label('most')

  show({ subgroup, recipe }: Line): void {
    const page = this.node.parent?.parent?.getComponent(ComposeView)
    this.mark('part', subgroup !== undefined)
    this.mark('open', subgroup !== undefined && subgroup.key === page?.openSubgroup)
    this.cell.node.active = recipe !== undefined
    this.mark(
      'news',
      page?.isDue(row => (subgroup ? subgroup.recipes.includes(row) : row === recipe)),
    )
    if (subgroup) this.name.text = subgroup.name
    if (recipe) {
      this.cell.init({ id: recipe.id }, { isAuto: false, showBinded: false, showCount: false })
      this.name.text = getItemName(recipe.id)
    }
    this.name.color = recipe ? getItemColor(recipe.id) : ''
    const most = recipe ? canMake(recipe) : 0
    this.txtCount.text = most > 0 ? `可合成${most}` : ''
  }
}

class MaterialRow extends Row<Material> {
  readonly cell = this.part('cell', ItemCell)
  readonly name = this.label('name')
  readonly count = this.rich('count')
  readonly way = this.child('way')

  override onLoad(): void {
    this.click('', () => PopManager.openHelp(this.data.id))
  }

  show({ id, have, need }: Material): void {
    this.cell.init({ id }, { showBinded: false, showCount: false })
    this.name.text = getItemName(id)
    this.name.color = getItemColor(id)
    this.count.text = costText(have, need, { isShort: true })
    this.way.active = have < need && DataAPI.getGameHelpCfgByItemId(id) !== undefined
  }
}

/** The page on which items are made by recipes. */
export default class ComposeView extends UIBase {
  readonly groups = this.list('groups', GroupRow)
  readonly recipes = this.list('recipes', LineRow)
  readonly details = this.child('details')
  readonly product = this.child('details/product')
  readonly light = this.child('details/product/light')
  readonly cell = this.part('details/product/cell', ItemCell)
  readonly txtName = this.label('details/txtName')
  readonly txtDesc = this.label('details/txtDesc')
  readonly materials = this.list('details/materials', MaterialRow)
  readonly count = this.part('details/count', NumberStepComp)
  readonly money = this.part('details/money', MoneyCostComp)
  readonly btnCompose = this.button('details/btnCompose', () => this.#compose())

  readonly tree = new RecipeTree()
  #due: readonly ComposeRow[] = []
  #group = -1
  /** The key of the subgroup whose recipes are listed. */
  openSubgroup = -1
  #chosen: ComposeRow | undefined
  /** The product that the page didn't find, so that the player is told only once. */
  #reportedMissing = ''

  override onLoad(): void {
    super.onLoad()
    this.groups.selectedCallBack = (_row, _index, _before, group) => {
      if (group && group.key !== this.#group) this.#openGroup(group)
    }
    this.recipes.selectedCallBack = (_row, _index, _before, line) => {
      if (line?.subgroup) this.#toggle(line.subgroup)
      else if (line && line.recipe !== this.#chosen) this.#choose(line.recipe)
    }
    this.count.regiserCallBack(count => this.#showPrice(count))
    const relevantItems = recipeItems({ isForged: false })
    const refreshAll = () => {
      this.#readRecipes()
      this.draw()
    }
    followItems(this.node, refreshAll, id => relevantItems.has(id))
    // a craft that the player has learned makes everything cheaper
    EventProxy.create(this.node).addEvent(
      EventType.ATTR_CHANGE,
      changes => ATT.hechengXH in changes && this.draw(),
    )
  }

  isDue(isMeant: (row: ComposeRow) => boolean): boolean {
    return this.#due.some(isMeant)
  }
  #readRecipes(): void {
    this.#due = dueRecipes()
    this.tree.build()
  }

  // ---- the lists ----

  /**
   * Opens with a product: its id, or ids for each profession joined by ":". Otherwise with one that has a red dot, or
   * with the last choice.
   */
  override refresh(params?: string): void {
    this.#readRecipes()
    const wantedId = params?.includes(':') ? params.split(':')[GameAPI.me.job] : params
    const candidates = [wantedId, this.#due[0]?.id, this.#chosen?.id]
    const [target] = candidates.flatMap(id => (id && this.tree.find(id)) || [])
    if (wantedId && target?.recipe.id !== wantedId) this.#reportMissing(wantedId)
    const [first] = this.tree.groups
    if (target) this.#goTo(target.group, target.subgroup, target.recipe)
    else if (first) this.#openGroup(first)
    else this.draw()
  }
  /** Tells the player that the list lacks the recipe to which a link has led. Items without any recipe are ignored. */
  #reportMissing(id: string): void {
    if (id === this.#reportedMissing || !DataManager.getData('ComposeCfg', id)) return
    this.#reportedMissing = id
    MsgManager.showErrorText(`合成列表找不到要转到的合成物品：${getItemName(id)}`)
  }

  #openGroup(group: Group): void {
    const subgroup =
      group.subgroups.find(({ recipes }) => this.isDue(row => recipes.includes(row))) ?? group.subgroups[0]
    if (subgroup) this.#goTo(group, subgroup, this.#firstOf(subgroup))
  }
  #firstOf({ recipes }: Subgroup): ComposeRow | undefined {
    return recipes.find(recipe => this.#due.includes(recipe)) ?? recipes[0]
  }
  #toggle(subgroup: Subgroup): void {
    const isOpen = subgroup.key === this.openSubgroup
    this.openSubgroup = isOpen ? -1 : subgroup.key
    if (isOpen) this.draw()
    else this.#choose(this.#firstOf(subgroup))
  }
  #choose(recipe: ComposeRow | undefined): void {
    this.#chosen = recipe
    this.count.init(1)
    this.draw()
  }
  #goTo(group: Group, subgroup: Subgroup, recipe: ComposeRow | undefined): void {
    this.#group = group.key
    this.openSubgroup = subgroup.key
    this.#choose(recipe)
    // scrolls to the subgroup's headline, or closer to the recipe if both don't fit
    const headline = this.recipes.data.findIndex(line => line.subgroup === subgroup)
    this.recipes.scrollTo(Math.max(headline, this.recipes.selectedId - LINES_ABOVE))
  }

  override draw(): void {
    const { groups } = this.tree
    const groupIndex = groups.findIndex(({ key }) => key === this.#group)
    this.groups.data = groups
    this.groups.select(groupIndex)
    const lines = (groups[groupIndex]?.subgroups ?? []).flatMap((subgroup): Line[] => [
      { subgroup },
      ...(subgroup.key === this.openSubgroup ? subgroup.recipes.map(recipe => ({ recipe })) : []),
    ])
    this.recipes.data = lines
    this.recipes.select(lines.findIndex(({ recipe }) => recipe && recipe === this.#chosen))
    this.details.active = this.#chosen !== undefined
    if (this.#chosen) this.#show(this.#chosen)
  }

  /** Shows a recipe. The chosen count stays when items arrive, while the materials are enough for it. */
  #show(recipe: ComposeRow): void {
    const { id, needMoney = 0 } = recipe
    this.cell.init({ id, count: 1 }, { showBinded: false, showCount: false })
    this.txtName.text = getItemName(id)
    this.txtName.color = getItemColor(id)
    this.txtDesc.text = descOf(recipe)
    this.materials.data = materialsOf(recipe)
    this.money.node.active = needMoney > 0
    const count = this.count.value
    this.count.init(Math.max(1, canMake(recipe)))
    this.count.value = count
  }
  #showPrice(count: number): void {
    if (this.#chosen) this.money.init(roundUp(unitPrice(this.#chosen) * count), currencyOf(this.#chosen))
  }

  // ---- composing ----

  #compose(): void {
    const recipe = this.#chosen
    const count = this.count.value
    if (!recipe) MsgManager.showErrorText(Lang.compose_1)
    else if (count > 0) offerCard(recipe, () => this.#send(recipe, count), closeWindow)
    else MsgManager.showErrorText(Lang.compose_3)
  }

  #send(recipe: ComposeRow, count: number): void {
    const missing = problemWith(recipe, count)
    if (missing) {
      MsgManager.showErrorText(Lang[missing])
      return
    }
    const { id, isAutoWear } = recipe
    NetAPI.sendMsgCallBack(ProtoId.C_514, { targetId: id, count, isBinded: 1 }, (_reply, result) => {
      if (result !== 0) return
      MsgManager.showDone(Lang.compose_4)
      RedPointManager.getInstance().checkRedPointById(RedPointId.hecheng)
      if (this.node.running) playSuccess(this.product, this.light)
      // waits for the item to arrive, since the offer to put it on comes with it
      const wear = () => EventUtils.instance.emit(EventType.ITEM_AUTO_USE_BY_COMPOSE, id)
      if (isAutoWear === 1) tween({}).delay(0.05).call(wear).start()
    })
  }
}

const closeWindow = (): void => UIManager.instance?.closePanel(PANEL_ID.ComposePanel)

function descOf({ id, equipIndex }: ComposeRow): string {
  const row = getCfgById(id)
  if (!row) return ''
  // only equipment has a slot (`putSpace`)
  if (!('putSpace' in row)) return ('desc' in row && row.desc) || ''
  const { type_str = '', needLv = 1, rolls = 0 } = row
  return [
    `${type_str} · ${needLv}级可穿戴`,
    rolls && ` · 另有${rolls}条随机属性`,
    equipIndex && '。身上穿着的也可作材料，合成后直接换上',
  ]
    .filter(Boolean)
    .join('')
}
