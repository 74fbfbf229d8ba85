import type { SubActiveRow } from '../../tables'
import { RewardPage } from '../RewardPage'

/** Rewards with a plain text and without a progress. */
export default class KaiFuHongBaoView extends RewardPage {
  protected override goalOf({ desc = '' }: SubActiveRow): string {
    return desc
  }
  protected override progressOf(): null {
    return null
  }
}
