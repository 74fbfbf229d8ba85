import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ActiveConfigManager } from '../../activities/state/ActiveConfigManager'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { DataAPI } from '../../core/DataAPI'
import { PoolManager, PoolType } from '../../core/PoolManager'
import { widget } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import { Officer } from './Officer'
import { SiegePage } from './SiegePage'

/** The ids in `LangCfg` of the texts about the server's level and about the siege. */
const [LEVELS, RULES] = [52, 53]

/** The page of the cross-server siege (跨服攻沙). */
export default class KuaFuGongShaView extends SiegePage {
  static override readonly className: string = 'KuaFuGongShaView'

  protected readonly map = 'm14031'
  protected readonly cityRequest = ProtoId.C_191
  protected readonly cityReply = ProtoId.S_191
  protected readonly titles = ['vip001']
  readonly lord = this.part('role0', Officer)
  readonly rewardNode = this.child('rewardNode')

  protected nextStart() {
    return ActiveManager.instance.getKuaFuGongshaOpenLeftTime()
  }
  protected rules(): string {
    return DataAPI.getLang(RULES)
  }
  protected override serverLevelText(): string {
    return DataAPI.getLang(LEVELS)
  }

  override onLoad(): void {
    super.onLoad()
    this.lord.txtOffice.text = '天下共主'
    const { fbInfoPanelItems: things = [] } = ActiveConfigManager.getGameActivityById('hd006_3kuafu') ?? {}
    PoolManager.createItemByCount(this.rewardNode, things.length, PoolType.ItemCell)
    for (const [i, id] of things.entries()) {
      const cell = this.rewardNode.children[i]
      if (cell) widget(cell, ItemCell).init({ id: String(id), count: 1 })
    }
  }
  override preClose(): void {
    PoolManager.createItemByCount(this.rewardNode, 0, PoolType.ItemCell)
  }

  protected drawCity({ list }: Message<'GongshaMsgPanelResp'>): void {
    this.lord.show(list[0])
  }
}
