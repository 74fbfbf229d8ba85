import type { CRActivity } from '../../../../protocol/codec'
import { COLOR_CONST } from '../../../config/enums'
import { GameUtils } from '../../../core/GameUtils'
import { mark } from '../../../engine/page/PageSkin'
import { Row } from '../../../engine/page/View'
import { ActiveConfigManager } from '../../state/ActiveConfigManager'
import type { SubActiveRow } from '../../tables'
import { ActivityPage, type ActivityState, type PageParams } from '../ActivityPage'
import { Cell, type Share } from '../RewardRow'
import { getPaihangTxt, nothingYet } from './values'

/** A place of the ranking, with whoever holds it. */
interface Place {
  place: number
  holder: string
  value: string
  rewards: readonly Share[]
}

const MEDALS = 3

class PlaceRow extends Row<Place> {
  readonly kf_ranking1 = this.child('kf_ranking1')
  readonly allLevelNum = this.label('kf_ranking1/allLevelNum')
  readonly yuTxt = this.label('yuTxt')
  readonly yuNum = this.label('yuNum')
  readonly rewardlist = this.list('rewardlist', Cell)

  show({ place, holder, value, rewards }: Place): void {
    this.allLevelNum.text = place
    for (let medal = 1; medal <= MEDALS; medal++) mark(this.kf_ranking1, `rank${medal}`, medal === place)
    this.yuTxt.text = holder || '虚位以待'
    this.yuNum.text = holder ? value : `${value}可上榜`
    this.yuNum.color = holder ? COLOR_CONST.GREEN : COLOR_CONST.RED
    this.rewardlist.data = rewards
  }
}

const numbers = (text: string): number[] => (text ? text.split(',').map(Number) : [])

/** A contest: its places, who holds them, and what it takes to be among them. The rewards come when it ends. */
export default class DengJiJingJiView extends ActivityPage {
  readonly yuansuLevel = this.label('yuansuLevel')
  readonly mydjLel = this.label('mydjLel')
  readonly myRankLel = this.label('myRankLel')
  readonly getGiftList = this.list('getGiftList', PlaceRow)
  /** By the ids of the places. */
  readonly rankinfo = new Map<string, CRActivity>()

  override onLoad(): void {
    super.onLoad()
    this.askOnAttributes()
  }
  override refresh(params?: PageParams | null): void {
    if (params?.data !== this.data) this.rankinfo.clear()
    super.refresh(params)
    this.getGiftList.scrollTo(0)
  }
  override draw(): void {
    super.draw()
    this.yuansuLevel.text = this.data?.txts ?? ''
  }

  /** The player's own values, and after a ";" the place. */
  protected override onState(state: ActivityState): void {
    super.onState(state)
    for (const place of state.list) this.rankinfo.set(place.id, place)
    const { id = '' } = this.data ?? {}
    const [values = '', place = ''] = state.count.split(';')
    const template = ActiveConfigManager.getOpenSvrSubActive(id)[0]?.desc ?? ''
    const isNothing = values === '' || values === '0'
    this.mydjLel.text = isNothing ? nothingYet(id, template) : getPaihangTxt(id, template, numbers(values))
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
      return {
        place,
        holder: str && GameUtils.getRealName(str),
        value: getPaihangTxt(id, row.desc ?? '', str ? numbers(values) : needed),
        rewards: row.awardMagicPars ?? [],
      }
    })
  }
}
