import type { CRActivity, Message } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { TimeDisplay } from '../../core/DateUtils'
import { GameUtils } from '../../core/GameUtils'
import { Row } from '../../engine/page/View'
import { UIPanel } from '../../ui/panels/UIPanel'
import { PopManager } from '../../ui/questions/PopManager'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { RewardCell } from '../pages/RewardRow'
import { ActiveConfigManager } from '../state/ActiveConfigManager'
import { ActiveManager } from '../state/ActiveManager'
import type { SubActiveRow } from '../tables'
import { NAMING, yuan } from './naming'

const { GREEN, RED } = COLOR_CONST
/** The number of places with a badge. */
const BADGE_COUNT = 3
/** The id of the text with the rules. */
const RULES_ID = 34

interface Place {
  row: SubActiveRow
  /** The name of the player who has it; empty if nobody has. */
  holder: string
}
/** The place of a prize, and the cents that a player must have paid for it. */
const minimumOf = ({ conditionMagicPars }: SubActiveRow): [place: number, cents: number] => {
  const [place = 0, cents = 0] = (conditionMagicPars?.[0] ?? []).map(Number)
  return [place, cents]
}

class PlaceRow extends Row<Place> {
  readonly badge = this.sprite('badge')
  readonly place = this.label('place')
  readonly name = this.label('name')
  readonly need = this.label('need')
  readonly rewards = this.list('rewards', RewardCell)

  show({ row, holder }: Place): void {
    const [place, cents] = minimumOf(row)
    const hasBadge = place <= BADGE_COUNT
    this.badge.node.active = hasBadge
    // the names of the badges count from 0
    if (hasBadge) this.badge.frame = `baye_jx_rank${place - 1}`
    this.place.text = hasBadge ? '' : place
    this.name.text = holder ? GameUtils.getRealName(holder) : '虚位以待'
    this.need.text = holder ? '' : `充值${yuan(cents)}可上榜`
    this.rewards.data = row.awardMagicPars ?? []
  }
}

/** The ranking by recharges in the first week, with the prize of each place. */
export default class GuanMingRankPanel extends UIPanel {
  readonly timer = this.part('timer', TimerComp)
  readonly txt_money = this.label('txt_money')
  readonly txt_rank = this.label('txt_rank')
  readonly txt_gap = this.label('txt_gap')
  readonly places = this.list('list', PlaceRow)
  readonly btn_desc = this.button('btn_desc', () =>
    PopManager.openRule(String(DataManager.getData('LangCfg', RULES_ID)?.value ?? '')),
  )
  /** The places with their holders, by the ids of their rows. */
  readonly rankinfo = new Map<string, CRActivity>()

  override draw(): void {
    this.timer.clear()
    this.timer.init({ endText: '已结束', display: TimeDisplay.DISPLAY_11 })
    this.timer.countDown(ActiveManager.instance.getLeftTime(NAMING))
    this.requestRes()
  }
  /** Requests the ranking. `onRequestResp` handles the answer. */
  requestRes(): void {
    if (!this.node.running) return
    ActiveManager.instance.sendMsg(NAMING, (_, reply, result) => {
      if (result === 0 && reply && this.isValid) this.onRequestResp(reply)
    })
  }

  /** `count` has the cents that the player has paid and, after a ";", his place. */
  onRequestResp({ count, list }: Message<'OpenActivityPanelResponse'>): void {
    const [ownCents = 0, place = 0] = count.split(';').map(Number)
    this.txt_money.text = yuan(ownCents)
    this.txt_rank.text = place || '未上榜'
    this.txt_rank.color = place ? GREEN : RED
    for (const entry of list) {
      this.rankinfo.set(entry.id, entry)
      ActiveManager.instance.updateSubActiveStatus(NAMING, entry.id, entry.status)
    }
    const rows = ActiveConfigManager.getOpenSvrSubActive(NAMING)
    // the amount for the next better place; players without a place see that for the last one
    const betterPlace = (place || rows.length + 1) - 1
    const better = betterPlace === 0 ? undefined : list[betterPlace - 1]
    const row = rows.find(({ id }) => id === better?.id)
    // what its holder has paid or, if nobody has the place, its minimum
    const neededCents = better && row ? better.count || minimumOf(row)[1] : 0
    this.txt_gap.text = yuan(Math.max(0, neededCents - ownCents))
    this.showInfo(rows)
  }
  /** Draws the places by the status of their prizes, if the server sends one; otherwise from the first to the last. */
  showInfo(rows: readonly SubActiveRow[]): void {
    const status = ({ id }: SubActiveRow) => ActiveManager.instance.getSubActiveStatus(NAMING, id)
    this.places.data = rows
      .toSorted((a, b) => status(a) - status(b))
      .map(row => ({ row, holder: this.rankinfo.get(row.id)?.str ?? '' }))
  }
}
