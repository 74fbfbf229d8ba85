import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { NetAPI } from '../../core/net/NetAPI'
import { getItemColor } from '../../items/things/names'
import { getItemName } from '../../items/things/rows'
import type { Item } from '../../items/things/stock'
import AttrBaseComp from '../../ui/costs/AttrBaseComp'
import { PopManager } from '../../ui/questions/PopManager'
import { PiecePage } from './PiecePage'
import PieceStrip from './PieceStrip'
import type { BestPiece } from './tables'
import type { Reason } from './WorkshopPage'
import { hasHole, stonesInBag, Work } from './workshops'

/** The page on which a gem is put into the hole of a piece. */
export default class GodEquipInlayView extends PiecePage {
  protected readonly work = Work.SET_GEM
  protected readonly isFor = hasHole

  readonly stones = this.part('stones', PieceStrip)
  readonly txtStone = this.label('txtStone')
  readonly gives = this.part('gives', AttrBaseComp)

  override onLoad(): void {
    super.onLoad()
    this.stones.onChoose = stone => this.#showStone(stone)
  }

  protected override showPlace(piece: BestPiece, { isNewChoice }: Reason): void {
    super.showPlace(piece, { isNewChoice })
    this.stones.show(stonesInBag(), { selectsFirst: isNewChoice })
  }

  protected override get isReady(): boolean {
    return super.isReady && this.stones.chosen !== undefined
  }

  #showStone(stone: Item | undefined): void {
    this.btnDo.interactable = this.isReady
    this.txtStone.text = stone ? getItemName(stone.id) : ''
    this.txtStone.color = stone ? getItemColor(stone.id) : ''
    const row = DataManager.getData('GemCfg', stone?.id ?? '')
    this.gives.init(row?.magics, row?.magicsPars)
    const buff = !row?.magics?.length && DataManager.getData('BuffWordsCfg', row?.buffId ?? '')
    if (buff) this.gives.initDesc(buff.desc2 ?? '', COLOR_CONST.DEFAULT_MAIN)
  }

  protected act(): void {
    const { position } = this
    const stone = this.stones.chosen
    if (!position || !stone) return
    const set = () => NetAPI.sendMsgCallBack(ProtoId.C_564, { ...position, stone: stone.realId }, this.done)
    if (this.pieces.chosen?.gemId) PopManager.openPop('此操作将自动销毁原宝石，镶嵌新宝石，是否继续？', set)
    else set()
  }
}
