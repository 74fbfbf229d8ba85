import './workshop.css'
import { COLOR_CONST } from '../../config/enums'
import { AudioManager, SoundName } from '../../core/AudioManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { HtmlUtils } from '../../core/HtmlUtils'
import { Row } from '../../engine/page/View'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import ItemCell from '../../items/cells/ItemCell'
import { getItemColor } from '../../items/things/names'
import { getItemName } from '../../items/things/rows'
import { joined } from '../../items/worn/attributes'
import { UIBase } from '../../ui/panels/UIBase'
import { TipsComp } from '../../ui/tips/TipsComp'
import { TIPS_TYPE } from '../../ui/tips/TipsManager'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import { GodEquipManager } from './GodEquipManager'
import type { BestPiece } from './tables'
import { isPossible, type Work } from './workshops'

const { DEFAULT_MAIN, GETWAY } = COLOR_CONST

/** The tip with the highest values of a piece. */
export function bestTip({ baseMagics, baseMagicPars, specialMagics, specialMagicPars }: BestPiece): string {
  const lines = (ids: readonly string[], values: readonly string[]) =>
    ids.map((id, i) => HtmlUtils.setColor(joined([id, values[i]]), DEFAULT_MAIN))
  return [
    `<color=${GETWAY}>[满星基础属性]</color>`,
    ...lines(baseMagics, baseMagicPars),
    `<color=${GETWAY}>[满星稀有属性]</color>`,
    ...lines(specialMagics, specialMagicPars),
  ].join('<br/>')
}

interface Best {
  piece: BestPiece
  isDue: boolean
}

class BestRow extends Row<Best> {
  readonly cell = this.part('cell', ItemCell)
  readonly name = this.label('name')
  readonly tip = this.part('cell', TipsComp)

  show({ piece, isDue }: Best): void {
    const { itemId } = piece
    this.cell.init({ id: itemId, count: 1 }, { isAuto: false, showBinded: false })
    this.tip.setData({ content: bestTip(piece), forceShow: true }, TIPS_TYPE.NORMAL_TIPS)
    this.name.text = getItemName(itemId)
    this.name.color = getItemColor(itemId)
    RedPointManager.showOrHideRed(this.node, isDue)
  }
}

export interface Reason {
  /** True if the player has chosen the slot, false if something about it has changed. */
  isNewChoice: boolean
}

/** The base of all pages of a workshop: they list its pieces, one for each slot, of which one is chosen. */
export abstract class WorkshopPage extends UIBase {
  /** The work that is done on this page; undefined if it has no red dot. */
  protected abstract readonly work: Work | undefined

  readonly best = this.list('best', BestRow)
  readonly btnDo = this.button('btnDo', () => this.act())
  readonly success = this.part('success', EffectUIComp)
  /** The smith of the workshop. */
  npcId = ''

  override onLoad(): void {
    super.onLoad()
    this.best.selectedCallBack = (_row, _index, _before, entry) => {
      if (entry) this.showPlace(entry.piece, { isNewChoice: true })
      this.#drawButton()
    }
    EventProxy.create(this.node).addEvent(EventType.ITEM_CHANGE, () => this.draw())
  }

  override refresh(npcId?: string): void {
    if (npcId) this.npcId = npcId
    this.#drawBest()
    this.best.select(0)
  }

  override draw(): void {
    if (!this.node.running || !this.npcId) return
    this.#drawBest()
    const { selected } = this.best
    if (selected) this.showPlace(selected.piece, { isNewChoice: false })
    this.#drawButton()
  }

  /** Shows what can be worked on for the slot (`place`) of a piece. */
  protected abstract showPlace(piece: BestPiece, reason: Reason): void
  /** Asks the server for the work of this page. */
  protected abstract act(): void

  /** The callback for requests. Their replies are empty: what has changed arrives as items. */
  protected readonly done = (_reply: unknown, result: number): void => {
    if (result !== 0) return
    AudioManager.playSound(SoundName.won)
    if (this.isValid) this.success.startPlay(1)
    this.succeeded()
  }
  /** Called when the work has succeeded, even if the page has closed. */
  protected succeeded(): void {}

  #isDue(place: number): boolean {
    return this.work !== undefined && isPossible[this.work](place)
  }
  #drawBest(): void {
    this.best.data = GodEquipManager.getDatasByNpcid(this.npcId).map(piece => ({
      piece,
      isDue: this.#isDue(piece.place),
    }))
  }
  #drawButton(): void {
    const place = this.best.selected?.piece.place
    RedPointManager.showOrHideRed(this.btnDo.node, place !== undefined && this.#isDue(place))
  }
}
