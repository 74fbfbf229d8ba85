import type { CRActivity } from '../../../../protocol/codec'
import { COLOR_CONST } from '../../../config/enums'
import { GameUtils } from '../../../core/GameUtils'
import { ActiveConfigManager } from '../../state/ActiveConfigManager'
import type { SubActiveRow } from '../../tables'
import { ActivityPage, type ActivityState, type PageParams } from '../ActivityPage'
import { PlaceRow } from './PlaceRow'
import { getPaihangTxt, textForNothing } from './values'

const numbers = (text: string): number[] => (text ? text.split(',').map(Number) : [])

/** A ranking: its places with their holders, minimums and prizes, which are mailed when it ends. */
export default class DengJiJingJiView extends ActivityPage {
  readonly yuansuLevel = this.label('yuansuLevel')
  readonly mydjLel = this.label('mydjLel')
  readonly myRankLel = this.label('myRankLel')
  readonly getGiftList = this.list('getGiftList', PlaceRow)
  /** The places by their ids. */
  readonly rankinfo = new Map<string, CRActivity>()

  override onLoad(): void {
    super.onLoad()
    this.askOnAttributes()
  }
  override refresh(params?: PageParams | null): void {
    if (params?.data !== this.data) {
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
    const isNothing = values === '' || values === '0'
    this.mydjLel.text = isNothing
      ? textForNothing(id, template)
      : getPaihangTxt(id, template, numbers(values))
    this.myRankLel.text = Number(place) ? place : '未上榜'
  }

  protected override placeOf(row: SubActiveRow): number {
    return this.statusOf(row)
  }
  protected override isShown(_row: SubActiveRow): boolean {
    return true
  }

  protected drawRows(rows: readonly SubActiveRow[]): void {
    const { id = '' } = this.data ?? {}
    this.getGiftList.data = rows.map(row => {
      const [place = 0, ...needed] = (row.conditionMagicPars?.[0] ?? []).map(Number)
      const { str = '', values = '' } = this.rankinfo.get(row.id) ?? {}
      const value = getPaihangTxt(id, row.desc ?? '', str ? numbers(values) : needed)
      return {
        place,
        holder: GameUtils.getRealName(str) || '虚位以待',
        value: str ? value : `${value}可上榜`,
        color: str ? COLOR_CONST.GREEN : COLOR_CONST.RED,
        rewards: row.awardMagicPars ?? [],
      }
    })
  }
}
