import '../../cultivation/growth/looks.css'
import { ProtoId } from '../../../protocol/ids'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { PLACES } from '../../cultivation/authority/track'
import GrowthBox from '../../cultivation/growth/GrowthBox'
import LookStage from '../../cultivation/growth/LookStage'
import { UIBase } from '../../ui/panels/UIBase'
import { UNADORNED } from '../../world/figures/RoleModelComp'
import { largeEffect, WardrobeRow } from '../wardrobe/WardrobeRow'
import { hasShape, isDue, regaliaOf, type Shape, shapes } from './shapes'

/** Values of `what` in the request C_752. */
const [TAKE, LEAVE] = [1, 2]
/** The preview shows the shape without any gear, since a shape replaces it. */
const ALONE = { ...UNADORNED, weaponId: 0, hatId: 0, shieldId: -1 }

/** The page of the shapes (化形) that the player can take on in place of his own figure. */
export default class ClothespressTransformPanel extends UIBase {
  readonly listSkin = this.list('listSkin', WardrobeRow)
  readonly stage = this.part('stage', LookStage)
  readonly box = this.part('box', GrowthBox)
  readonly btnTake = this.button('btnTake', () => this.#take())
  readonly txtWay = this.label('txtWay')

  override onLoad(): void {
    super.onLoad()
    this.listSkin.selectedCallBack = () => this.#drawShape()
    this.box.onStep = () => NetAPI.sendMsg(ProtoId.C_751, { id: Number(this.#shape?.id) })
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.CLOTHESPRESSTRANSFORM_JH, () => {
      this.box.flash()
      this.draw()
    })
    for (const event of [
      EventType.CLOTHESPRESSTRANSFORM_HH,
      EventType.SHENQUAN_CHANGE,
      EventType.ITEM_CHANGE,
    ])
      events.addEvent(event, () => this.draw())
  }

  get #shape(): Shape | undefined {
    return shapes()[this.listSkin.selectedId]
  }
  get #isTaken(): boolean {
    return this.#shape !== undefined && GameAPI.me.clothesTransfromHuanHuaid === this.#shape.id
  }
  #take(): void {
    const id = this.#shape?.id ?? ''
    NetAPI.sendMsg(ProtoId.C_752, { id, what: this.#isTaken ? LEAVE : TAKE })
  }

  override draw(): void {
    this.listSkin.data = shapes().map(shape => ({
      name: shape.name,
      item: '',
      effect: largeEffect(shape.res),
      isWorn: GameAPI.me.clothesTransfromHuanHuaid === shape.id,
      isDue: isDue(shape),
      // shapes never expire
      end: hasShape(shape) ? 0 : undefined,
    }))
    this.listSkin.restoreSelection()
  }

  #drawShape(): void {
    const shape = this.#shape
    if (!shape) return
    const isOwned = hasShape(shape)
    const regalia = regaliaOf(shape)
    this.stage.show({ name: shape.name, look: { ...ALONE, clothId: shape.res } })
    this.box.showOnce({
      gives: [shape.magic ?? [], shape.magicPars ?? []],
      cost: shape.needItem,
      ...(regalia < PLACES && { needs: [['权器', regalia, PLACES]] }),
      isOwned,
    })
    this.btnTake.node.active = isOwned
    this.btnTake.text = this.#isTaken ? '恢复原身' : '化形'
    this.txtWay.text = regalia < PLACES ? `获取：${shape.way}` : ''
  }
}
