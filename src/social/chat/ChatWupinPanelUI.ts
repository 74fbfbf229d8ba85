import { CHAT_CONST } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { mark } from '../../engine/page/PageSkin'
import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import { ItemIndex } from '../../items/things/ItemConst'
import { ItemManager } from '../../items/things/ItemManager'
import type { Item } from '../../items/things/stock'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TabComp } from '../../ui/widgets/TabComp'
import { ChoiceTab } from './Composer'

/** The number of an emote, or an item. */
type Choice = number | Item

const emotes: readonly Choice[] = Array.from({ length: CHAT_CONST.EMOJI_MAX }, (_, i) => i + 1)

class ChoiceRow extends Row<Choice> {
  readonly img = this.sprite('img')
  readonly cell = this.part('ItemCell', ItemCell)
  readonly imgEquip = this.child('imgEquip')

  show(choice: Choice): void {
    const isEmote = typeof choice === 'number'
    this.img.node.active = isEmote
    this.cell.node.active = !isEmote
    this.imgEquip.active = !isEmote && choice.currentIndexX === ItemIndex.equip
    if (isEmote) this.img.frame = `img_biaoqing${String(choice).padStart(2, '0')}`
    // the row handles clicks, not the cell
    else this.cell.init(choice, { showCount: false, isAuto: false })
  }
}

/** The window with emotes and items that the player can insert into a line. It stays open for further ones. */
export default class ChatWupinPanel extends UIPanel {
  readonly tabs = this.part('tabs', TabComp)
  readonly choices = this.list('list', ChoiceRow)

  override onLoad(): void {
    super.onLoad()
    this.tabs.onSelectCb = index => this.#show(index)
    this.choices.selectedCallBack = (_row, _index, _before, choice) => this.onItemClick(choice)
  }

  override refresh(tab?: ChoiceTab | null): void {
    this.tabs.open(tab === ChoiceTab.ITEMS ? ChoiceTab.ITEMS : ChoiceTab.EMOTES)
  }

  #show(tab: ChoiceTab): void {
    const hasItems = tab === ChoiceTab.ITEMS
    mark(this.choices.node, 'things', hasItems)
    // the worn pieces come before the items in the bag
    this.choices.data = hasItems
      ? [...ItemManager.getAllEquipsToWear(), ...ItemManager.getRealItems()]
      : emotes
    this.choices.scrollView.scrollToTop()
  }

  onItemClick(choice: Choice | undefined): void {
    if (choice === undefined) return
    const inserted =
      typeof choice === 'number'
        ? { type: ChoiceTab.EMOTES as const, id: choice }
        : { type: ChoiceTab.ITEMS as const, id: choice.id, realId: choice.realId }
    EventUtils.instance.emit(EventType.CHAT_SEND_MSG, inserted)
  }
}
