import { AudioManager } from '../../core/AudioManager'
import { HtmlUtils } from '../../core/HtmlUtils'
import { PoolManager, PoolType } from '../../core/PoolManager'
import type { Node } from '../../engine/Node'
import { nativeManager } from '../../needs/nativeManager'
import UIManager from '../panels/UIManager'
import { UIPanel } from '../panels/UIPanel'
import LabelComp from '../widgets/LabelComp'
import { RichTextComp } from '../widgets/RichTextComp'

/** The sounds that are played, "levelup" twice. */
const mp3s: readonly string[] = (
  'click walk run stonedoor levelup ds_lhhf ds_sds ds_wjzq ds_yss ds_zhs ds_zys fs_bpx fs_hq fs_jgdy fs_lds fs_lxhy ' +
  'fs_mfd levelup zs_byz zs_csjf zs_ktz zs_lhjf zs_lhjf_0 zs_lhjf_1 zs_lwjd zs_ptgj zs_ymcz'
)
  .split(' ')
  .map(name => `${name}.mp3`)

/** The number of nodes that one press adds. */
const BATCH_SIZE = 200
/** A random coordinate from -500 to 500, around the middle of the window. */
const randomPosition = (): number => (Math.random() - 0.5) * 1000

/** A developers' window to test pools, sounds and memory under load. */
export default class TestDestroyPanel extends UIPanel {
  readonly parentNode = this.child('parentNode')
  readonly txtCount = this.label('txtCount')
  readonly editBox = this.edit('editBox')
  readonly btnLabelAdd = this.button('btnLabelAdd', () => this.#addLabels())
  readonly btnRichAdd = this.button('btnRichAdd', () => this.#addRich())
  readonly btnReduce = this.button('btnReduce', () => this.#clear())
  readonly btnGC = this.button('btnGC', collectGarbage)
  readonly btnPlayAudio = this.button('btnPlayAudio', () => this.#play())
  readonly btnBook = this.button('btnBook', () => UIManager.instance?.showPanel('WidgetBook'))
  readonly lbArr: Node[] = []
  readonly richArr: Node[] = []

  /** Adds nodes of a kind from the pool. `write` sets the text of each. */
  #add(type: PoolType, list: Node[], write: (node: Node, text: string) => void): void {
    for (let i = 0; i < BATCH_SIZE; i++) {
      const node = PoolManager.create(type)
      if (!node) return
      this.parentNode.addChild(node)
      node.setPosition(randomPosition(), randomPosition())
      write(node, `索引${i}`)
      list.push(node)
    }
    this.txtCount.text = list.length
  }
  #addLabels(): void {
    this.#add(PoolType.LabelComp, this.lbArr, (node, text) => {
      const label = node.getComponent(LabelComp)
      if (label) label.txt.text = text
    })
  }
  #addRich(): void {
    this.#add(PoolType.RichTextComp, this.richArr, (node, text) => {
      node.getComponent(RichTextComp)?.setText(HtmlUtils.addOutline(text, HtmlUtils.getRandomColor()))
    })
  }

  #clear(): void {
    for (const node of this.lbArr.splice(0)) PoolManager.recycle(node, PoolType.LabelComp)
    for (const node of this.richArr.splice(0)) PoolManager.recycle(node, PoolType.RichTextComp)
    this.txtCount.text = 0
  }
  override preClose(): void {
    this.#clear()
  }

  /** Plays the typed number of sounds at once. */
  #play(): void {
    for (const name of mp3s.slice(0, Math.max(0, Number(this.editBox.text) || 0)))
      AudioManager.playSound(name)
  }
}

/** Starts garbage collection. Only the phones' shells let the page do this. */
function collectGarbage(): void {
  if (nativeManager.isNativeAndroid() || nativeManager.isNativeIos())
    (globalThis as { gc?: () => void }).gc?.()
}
