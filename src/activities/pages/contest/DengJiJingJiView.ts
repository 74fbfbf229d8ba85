import type { CRActivity } from '../../../../protocol/codec'
import { COLOR_CONST } from '../../../config/enums'
import { GameUtils } from '../../../core/GameUtils'
import { ActiveConfigManager } from '../../state/ActiveConfigManager'
import type { SubActiveRow } from '../../tables'
import { ActivityPage, type ActivityState, type PageParams } from '../ActivityPage'
import { PlaceRow } from './PlaceRow'
import { getPaihangTxt, textForNothing } from './values'

/** The values in a text with commas between them. */
const numbers = (text: string): number[] => (text ? text.split(',').map(Number) : [])

/** A ranking: its places with their holders, minimums and prizes, which are mailed when it ends. */
export default class DengJiJingJiView extends ActivityPage {
  /** The name of what counts. */
  readonly yuansuLevel = this.label('yuansuLevel')
  /** The player's own value. */
  readonly mydjLel = this.label('mydjLel')
  /** The player's own place. */
  readonly myRankLel = this.label('myRankLel')
  readonly getGiftList = this.list('getGiftList', PlaceRow)
  /** The places of the ranking with their holders, by the ids of their rows. */
  readonly rankinfo = new Map<string, CRActivity>()

  override onLoad(): void {
    super.onLoad()
    this.requestOnAttributeChange()
  }
  override refresh(params?: PageParams | null): void {
    if (params?.data && params.data !== this.data) {
      this.rankinfo.clear()
      this.mydjLel.text = ''
      this.myRankLel.text = ''
    }
    super.refresh(params)
    this.getGiftList.scrollTo(0)
  }
  override draw(): void {
    super.draw()
    this.yuansuLevel.text = this.data?.txts ?? ''
  }

  /** `count` has the player's own values and, after a ";", his place. */
  protected override onState(state: ActivityState): void {
    super.onState(state)
    for (const place of state.list) this.rankinfo.set(place.id, place)
    const { id = '' } = this.data ?? {}
    const [values = '', place = ''] = state.count.split(';')
    const template = ActiveConfigManager.getOpenSvrSubActive(id)[0]?.desc ?? ''
    const hasNoValue = values === '' || values === '0'
    this.mydjLel.text = hasNoValue
      ? textForNothing(id, template)
      : getPaihangTxt(id, template, numbers(values))
    this.myRankLel.text = Number(place) ? place : '未上榜'
  }

  /**
   * The rows are sorted by the number of their status. Other pages put claimable rewards first, but here none can be
   * claimed, since all prizes are mailed.
   */
  protected override firstPositionOf(row: SubActiveRow): number {
    return this.statusOf(row)
  }
  /** All places are shown, whatever the day of the server. */
  protected override isShown(_row: SubActiveRow): boolean {
    return true
  }

  protected drawRows(rows: readonly SubActiveRow[]): void {
    const { id = '' } = this.data ?? {}
    this.getGiftList.data = rows.map(row => {
      const [place = 0, ...needed] = (row.conditionMagicPars?.[0] ?? []).map(Number)
      const { str: holder = '', values = '' } = this.rankinfo.get(row.id) ?? {}
      const value = getPaihangTxt(id, row.desc ?? '', holder ? numbers(values) : needed)
      return {
        place,
        holder: GameUtils.getRealName(holder) || '虚位以待',
        value: holder ? value : `${value}可上榜`,
        color: holder ? COLOR_CONST.GREEN : COLOR_CONST.RED,
        rewards: row.awardMagicPars ?? [],
      }
    })
  }
}
