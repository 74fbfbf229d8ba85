import { ACTIVE_STATUS } from '../../../config/enums'
import { CmdUtils } from '../../../core/CmdUtils'
import type { SubActiveRow } from '../../tables'
import type { ActivityState, PageParams } from '../ActivityPage'
import { RewardPage } from '../RewardPage'
import type { Reward } from '../RewardRow'

const { Active_HasGet } = ACTIVE_STATUS

/** Rewards for a limited number of players. The page shows the player's own progress and a button to improve it. */
export abstract class PlacesPage extends RewardPage {
  readonly qianghuaLevel = this.rich('qianghuaLevel')
  readonly getBtn = this.button('getBtn', () => this.go(this.data?.cmd?.split('@')[1]?.split(',') ?? []))
  readonly getBtnLabel = this.label('getBtn/getBtnLabel')
  /** The number of players who have claimed each reward. */
  readonly counts = new Map<string, number>()

  /** The text about the player's own progress. */
  protected abstract ownText(template: string, count: string): string

  override onLoad(): void {
    super.onLoad()
    this.askOnAttributes()
  }
  override refresh(params?: PageParams | null): void {
    if (params?.data && params.data !== this.data) {
      this.counts.clear()
      this.qianghuaLevel.text = ''
    }
    super.refresh(params)
  }
  override draw(): void {
    super.draw()
    const { cmd = '' } = this.data ?? {}
    this.getBtn.node.active = cmd !== ''
    this.getBtnLabel.text = cmd.split('@')[0] ?? ''
  }
  protected go(command: string[]): void {
    CmdUtils.doCmd(command)
  }

  protected override onState(state: ActivityState): void {
    super.onState(state)
    this.counts.clear()
    for (const { id, count } of state.list) this.counts.set(id, count)
    this.qianghuaLevel.text = this.ownText(this.data?.txts?.split('@')[0] ?? '', state.count)
  }
  protected override onGetRequestResp(row: SubActiveRow, result?: number): void {
    if (result === 0) this.counts.set(row.id, (this.counts.get(row.id) ?? 0) + 1)
    super.onGetRequestResp(row, result)
  }

  protected override rewardOf(row: SubActiveRow): Reward {
    return { ...super.rewardOf(row), placesLeft: this.#leftOf(row) }
  }
  /** The places left. The last one counts as free until the status of the reward says otherwise. */
  #leftOf(row: SubActiveRow): number {
    const left = (row.receiveCount ?? 0) - (this.counts.get(row.id) ?? 0)
    return left > 0 ? left : Number(this.statusOf(row) !== Active_HasGet)
  }
  protected override progressOf(): null {
    return null
  }
}
