import { ProtoId } from '../../../protocol/ids'
import { caches } from '../../activities/checks/caches'
import type { PageParams } from '../../activities/pages/ActivityPage'
import { AudioManager, SoundName } from '../../core/AudioManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { MyUtils } from '../../core/MyUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { TimeManager } from '../../core/TimeManager'
import { mark } from '../../engine/page/PageSkin'
import { Row, widget } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import { DrawPage } from './DrawPage'
import type { SealedRow } from './tables'

/** The effects of a breaking seal, and of the box after it. */
const SEAL_BREAKS = 145
const BOX_OPENS = 144
/**
 * The seconds for which the light stays on each box on its way. It passes as many boxes as there are values here. With
 * fewer sealed boxes only the last values are used.
 */
const STEP_SECONDS = [0.08, 0.08, 0.08, 0.1, 0.1, 0.14, 0.2, 0.3]

interface Box {
  row: SealedRow
  isOpen: boolean
}
class BoxCell extends Row<Box> {
  readonly item = this.part('ItemCell', ItemCell)
  /** The seal (锁), and the mark of an open box (已领取). */
  readonly suo = this.child('suo')
  readonly yiLingQu = this.child('yiLingQu')
  readonly cur_eff = this.part('cur_eff', EffectUIComp)

  show({ row, isOpen }: Box): void {
    const [id, count] = row.item
    this.item.init({ id, count }, { showBinded: false })
    this.suo.active = !isOpen
    this.yiLingQu.active = isOpen
    this.mark('open', isOpen)
  }
  /** Plays the effects of opening the box. */
  unseal(then: () => void): void {
    const shine = () => {
      this.cur_eff.node.active = false
      this.yiLingQu.active = true
      then()
    }
    const vanish = () => {
      this.suo.active = false
      this.cur_eff.play(BOX_OPENS, { times: 1, onEnd: shine })
    }
    this.cur_eff.play(SEAL_BREAKS, { times: 1, onEnd: vanish })
  }
}

/** The sealed boxes (福利解封): each draw opens one of them. */
export default class SDFuLiView extends DrawPage {
  protected readonly updateEvent = 'UPDATE_SDFL'
  readonly NodeBox = this.list('NodeBox', BoxCell)
  readonly txtTimes = this.label('txtTimes')
  #timer = -1
  readonly btnGo = this.button('btnGo', () => {
    if (this.data) NetAPI.sendMsg(ProtoId.C_256, { id: this.data.id })
  })

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.UPDATE_SDFL_CHOUJIANG, box => this.#unseal(box))
  }
  override refresh(params?: PageParams | null): void {
    this.btnGo.interactable = true
    super.refresh(params)
  }
  protected requestState(activity: string): void {
    NetAPI.sendMsg(ProtoId.C_257, { id: activity })
  }
  protected get drawsLeft(): number {
    return caches.shuangDanFuLiData?.count ?? 0
  }

  protected drawRows(): void {
    // the button is off while a box opens: then the page still shows the state before it
    if (!this.btnGo.interactable) return
    const open = new Set(caches.shuangDanFuLiData?.list.map(({ id }) => id))
    this.NodeBox.data = rows('SDFuLiCfg').map(row => ({ row, isOpen: open.has(row.id) }))
    this.txtTimes.text = this.drawsLeft
    this.btnGo.mark('news', this.drawsLeft > 0)
  }
  /** Opens a box. The server numbers them from 1. */
  #unseal(box: number): void {
    const index = box - 1
    const node = this.NodeBox.rowAt(index)
    if (!node) return
    this.btnGo.interactable = false
    this.#moveLight(index, () =>
      widget(node, BoxCell).unseal(() => {
        this.btnGo.interactable = true
        this.requestRes()
      }),
    )
  }
  /** Moves the light over some of the sealed boxes to the drawn one. */
  #moveLight(last: number, then: () => void): void {
    const sealed = this.NodeBox.data.flatMap(({ isOpen }, i) => (isOpen || i === last ? [] : i))
    const path = [...MyUtils.shuffle(sealed).slice(0, STEP_SECONDS.length - 1), last]
    const next = (step: number) => {
      this.#light(path[step] ?? -1)
      AudioManager.playSound(step < path.length ? SoundName.click : SoundName.coin)
      if (step < path.length)
        this.#timer = TimeManager.doOnce(() => next(step + 1), STEP_SECONDS.at(step - path.length) ?? 0)
      else then()
    }
    next(0)
  }
  #light(box: number): void {
    for (const [i, node] of this.NodeBox.rowNodes.entries()) mark(node, 'passing', i === box)
  }
  override onDisable(): void {
    TimeManager.clearTimer(this.#timer)
    this.#light(-1)
  }
}
