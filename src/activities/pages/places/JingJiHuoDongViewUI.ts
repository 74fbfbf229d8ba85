import { GameAPI } from '../../../core/GameAPI'
import type { SubActiveRow } from '../../tables'
import { getSubActiviyDesc, JINGJI_ACT_NAME } from './growth'
import { PlacesPage } from './PlacesPage'

/** Rewards for the first players who raise something to a target. */
export default class JingJiHuoDongView extends PlacesPage {
  protected ownText(template: string, count: string): string {
    return getSubActiviyDesc(this.data?.id ?? '', count.split(','), template, { isOwn: true })
  }
  protected override goalOf({ pid, desc = '', conditionMagicPars }: SubActiveRow): string {
    return getSubActiviyDesc(pid, conditionMagicPars?.[0] ?? [], desc)
  }
  /** All rewards are shown, whatever the day of the server. */
  protected override isShown(): boolean {
    return true
  }
  protected override go(command: string[]): void {
    // the window that opens then highlights the sponsorship that helps with reincarnation
    if (this.data?.id === JINGJI_ACT_NAME.JINGJI_ZHUANSHENG) GameAPI.me.zhuanShengBugEffect = true
    super.go(command)
  }
}
