import { ProtoId } from '../../../protocol/ids'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { DataManager } from '../../config/DataManager'
import { format, Lang } from '../../config/Lang'
import { PoolManager, PoolType } from '../../core/PoolManager'
import { rows } from '../../core/rowQueries'
import { Row, widget } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIBase } from '../../ui/panels/UIBase'
import { MapManager } from '../../world/map/MapManager'
import { StandRow } from './StandRow'
import type { HaidaoRow } from './tables'

/** The activity of the island, and its map. */
const ISLAND = { id: 'hd_hdtx', map: 'm18011' }
/** For chests, leaders and gods: the picture of the title, and the text about the prizes left today. */
const KINDS = [
  { title: 'cangyuedao_img1', left: Lang.haidao_1 },
  { title: 'cangyuedao_img4', left: Lang.haidao_2 },
  { title: 'cangyuedao_img5', left: Lang.haidao_3 },
]

class KindRow extends Row<HaidaoRow> {
  readonly txt = this.label('txt')

  show({ name }: HaidaoRow): void {
    this.txt.text = name
  }
}

/** The page of the island (苍月岛): its chests and bosses with their prizes, and the way there. */
export default class CangYueDaoView extends UIBase {
  static override readonly className: string = 'CangYueDaoView'

  readonly leftList = this.list('leftList', KindRow)
  readonly imgTitle = this.sprite('imgTitle')
  readonly txtDesc = this.label('txtDesc')
  readonly nodes = this.list('nodes', StandRow)
  readonly itemsNode = this.child('itemsNode')
  readonly txtLeft = this.rich('rich')
  readonly gotoBtn = this.button('gotoBtn', () => this.#go())

  override onLoad(): void {
    super.onLoad()
    this.leftList.selectedCallBack = (_row, index, _before, kind) => kind && this.#show(kind, index)
    this.leftList.data = rows('HaidaoCfg')
  }

  override refresh(params?: { tab?: number | string } | number | string | null): void {
    const index = Number((typeof params === 'object' ? params?.tab : params) ?? 0)
    // without a choice from before, as at the first opening
    this.leftList.select(-1)
    this.leftList.select(this.leftList.data[index] ? index : 0)
  }
  override draw(): void {
    this.leftList.restoreSelection()
  }
  /** Gives the cells of the prizes back to the pool. */
  override preClose(): void {
    PoolManager.createItemByCount(this.itemsNode, 0, PoolType.ItemCell)
  }

  #show({ desc, monsterIds, loot }: HaidaoRow, index: number): void {
    this.txtDesc.text = desc
    this.imgTitle.frame = KINDS[index]?.title ?? ''
    this.nodes.data = monsterIds
    PoolManager.createItemByCount(this.itemsNode, loot.length, PoolType.ItemCell)
    for (const [i, [id, count]] of loot.entries()) {
      const cell = this.itemsNode.children[i]
      if (cell) widget(cell, ItemCell).init({ id, count: Number(count) })
    }
    this.request(ProtoId.C_138, undefined, reply => {
      // the reply has the numbers of all kinds, and another kind may have been chosen since
      const kind = this.leftList.selectedId
      const left = [reply.chests, reply.leaders, reply.gods][kind]
      this.txtLeft.text = format(KINDS[kind]?.left ?? '', left)
    })
  }

  #go(): void {
    if (ActiveManager.instance.getActive(ISLAND.id)) {
      MapManager.getInstance().enterMap(ISLAND.map)
      return
    }
    const [hours] = DataManager.getData('ActiveCfg', ISLAND.id)?.timeRange ?? []
    if (hours) MsgManager.showErrorText(format(Lang.bagua_1, hours))
  }
}
