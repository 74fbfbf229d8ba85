import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { GameUtils } from '../../core/GameUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { Row } from '../../engine/page/View'
import { UIBase } from '../../ui/panels/UIBase'
import type { Conditions } from '../tables'
import BossDens from './BossDens'
import type { BossShowTabRow } from './tables'

/** The first group of palaces, by its `subType` in `BossShowTabCfg`. Its palaces have that number as `tabType`. */
const FIRST_GROUP = 3

class GroupRow extends Row<BossShowTabRow> {
  readonly txt = this.label('txt')
  show({ subName }: BossShowTabRow): void {
    this.txt.text = subName
  }
}

/** The rows that the player may see, in their order. */
const visible = <R extends { subType: number; checkShowjzboss?: Conditions }>(rows: readonly R[] = []): R[] =>
  rows
    .filter(({ checkShowjzboss }) => GameUtils.isShowBoss(checkShowjzboss))
    .sort((a, b) => a.subType - b.subType)

/** The page about the palaces of the eight trigrams (八卦), the dens of a few bosses each. */
export default class BaGuaBossView extends UIBase {
  static override readonly className: string = 'BaGuaBossView'

  readonly ScrollViewTop = this.list('ScrollViewTop', GroupRow)
  readonly dens = this.part('dens', BossDens)
  /** The `subType` of the chosen group. */
  subTab = FIRST_GROUP

  override onLoad(): void {
    super.onLoad()
    this.ScrollViewTop.selectedCallBack = (_row, _index, _before, group) =>
      group && this.#choose(group.subType)
    this.dens.onDen = (_den, index) => {
      const group = this.subTab
      // requests name a palace by its position in the list, from 1
      const body = { tabType: group, subType: index + 1 }
      NetAPI.sendMsgCallBack(ProtoId.C_103, body, (reply, result) => {
        // another group may have been chosen before the reply arrives
        if (group === this.subTab) this.dens.answer(index, result, reply)
      })
    }
  }

  override refresh(params?: { subtab?: number | string } | null): void {
    this.subTab = params?.subtab ? Number(params.subtab) : FIRST_GROUP
    const groups = visible(DataManager.getDatas('BossShowTabCfg'))
    this.ScrollViewTop.data = groups
    const index = groups.findIndex(({ subType }) => subType === this.subTab)
    // a link may name a group that is hidden
    this.ScrollViewTop.select(Math.max(0, index))
  }
  override draw(): void {
    this.dens.draw()
  }

  #choose(group: number): void {
    this.subTab = group
    const palaces = DataManager.getDatas('XiyouBossShowCfg')?.filter(({ tabType }) => tabType === group)
    this.dens.offer(visible(palaces))
  }
}
