import { loop } from '../../engine/loop'
import { UIPanel } from '../../ui/panels/UIPanel'
import { type CollectProgress, collectFinish } from './collecting'

/**
 * The progress bar while the player collects something. When it is full, it tells the server that collecting is done.
 */
export default class CollectProgressUI extends UIPanel {
  readonly txtName = this.label('txtName')
  readonly bar = this.progress('bar')
  #running: CollectProgress | null = null
  #passed = 0

  override refresh(progress?: CollectProgress): void {
    this.#running = progress ?? null
    this.#passed = 0
    this.txtName.text = progress ? `正在采集 ${progress.target.name}` : ''
    this.bar.value = 0
    if (!progress) this.closeSelf()
  }

  override update(): void {
    if (!this.#running) return
    const { target, time, critterId } = this.#running
    // real time, since the server doesn't wait for slow frames
    this.#passed += loop.passed
    this.bar.value = Math.min(1, this.#passed / time)
    if (this.#passed < time) return
    this.#running = null
    this.closeSelf()
    collectFinish({ mainType: target.mainType, critterId })
  }

  override preClose(): void {
    this.#running = null
  }
}
