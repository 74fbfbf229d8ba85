import type { CRActivity } from '../../../protocol/codec'
import { ActivityPage, type ActivityState, type PageParams } from '../../activities/pages/ActivityPage'
import { PlaceRow } from '../../activities/pages/contest/PlaceRow'
import type { SubActiveRow } from '../../activities/tables'
import { ATT } from '../../config/ATT'
import { format } from '../../config/Lang'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameUtils } from '../../core/GameUtils'
import { gapToNextPlace } from './ranking'

const yuan = (cents: number): string => `${cents > 0 ? cents / 100 : 0}元`
/** The number of a place, and the cents that a player must have recharged for it. */
const placeAndMinimum = ({ conditionMagicPars }: SubActiveRow): number[] =>
  (conditionMagicPars?.[0] ?? []).map(Number)

/** The ranking by recharges during the festival (充值排行). */
export default class SDRankView extends ActivityPage {
  readonly txt_recharge = this.label('txt_recharge')
  readonly txt_gap = this.label('txt_gap')
  readonly getGiftList = this.list('getGiftList', PlaceRow)
  /** The holder of each place, by the id of its row. */
  readonly rankinfo = new Map<string, CRActivity>()

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.ATTR_CHANGE, changes => {
      if (ATT.attr_todayrecharge_real_rmb in changes) this.requestRes()
    })
  }
  override refresh(params?: PageParams | null): void {
    super.refresh(params)
    this.getGiftList.scrollTo(0)
  }
  protected override onState(state: ActivityState): void {
    super.onState(state)
    for (const place of state.list) this.rankinfo.set(place.id, place)
  }

  protected drawRows(rows: readonly SubActiveRow[]): void {
    // `count` is a text with two numbers: the player's recharges and his place
    const [ownCents = 0, ownPlace = 0] = this.count.split(';').map(Number)
    const places = rows.map(row => {
      const [place = 0, minimum = 0] = placeAndMinimum(row)
      return { row, place, minimum, holderCents: this.rankinfo.get(row.id)?.count ?? 0 }
    })
    this.txt_recharge.text = yuan(ownCents)
    this.txt_gap.text = yuan(gapToNextPlace(places, ownCents, ownPlace))
    this.getGiftList.data = places.map(({ row, place, minimum }) => {
      const name = this.rankinfo.get(row.id)?.str
      return {
        place,
        holder: name ? GameUtils.getRealName(name) : format(row.desc ?? '', minimum / 100),
        rewards: row.awardMagicPars ?? [],
      }
    })
  }
}
