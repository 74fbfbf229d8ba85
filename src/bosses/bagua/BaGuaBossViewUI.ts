import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { GameUtils } from '../../core/GameUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { Row } from '../../engine/page/View'
import { UIBase } from '../../ui/panels/UIBase'
import type { Conditions } from '../tables'
import BossDens from './BossDens'
import type { BossShowTabRow } from './tables'

/** The first group of palaces: its `tabType` in `XiyouBossShowCfg`. */
const FIRST_GROUP = 3

class KindRow extends Row<BossShowTabRow> {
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

/** The page about the palaces of the eight trigrams (八卦) and their bosses. */
export default class BaGuaBossView extends UIBase {
  static override readonly className: string = 'BaGuaBossView'

  readonly ScrollViewTop = this.list('ScrollViewTop', KindRow)
  readonly dens = this.part('dens', BossDens)
  subTab = FIRST_GROUP

  override onLoad(): void {
    super.onLoad()
    this.ScrollViewTop.selectedCallBack = (_row, _index, _before, kind) => kind && this.#choose(kind.subType)
    this.dens.onPlace = (_place, index) => {
      const body = { tabType: this.subTab, subType: index + 1 }
      const kind = this.subTab
      NetAPI.sendMsgCallBack(ProtoId.C_103, body, (reply, result) => {
        if (kind === this.subTab) this.dens.answer(index, result, reply)
      })
    }
  }

  override refresh(params?: { subtab?: number | string } | null): void {
    this.subTab = params?.subtab ? Number(params.subtab) : FIRST_GROUP
    const kinds = visible(DataManager.getDatas('BossShowTabCfg'))
    this.ScrollViewTop.data = kinds
    this.ScrollViewTop.select(
      Math.max(
        0,
        kinds.findIndex(({ subType }) => subType === this.subTab),
      ),
    )
  }
  override draw(): void {
    this.dens.draw()
  }

  #choose(kind: number): void {
    this.subTab = kind
    const places = DataManager.getDatas('XiyouBossShowCfg')?.filter(({ tabType }) => tabType === kind)
    this.dens.offer(visible(places))
  }
}
