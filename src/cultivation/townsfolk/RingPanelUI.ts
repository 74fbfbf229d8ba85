import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { upgradeCardType } from '../../config/enums'
import type { Row as RowOf } from '../../config/tables'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import { MyUtils } from '../../core/MyUtils'
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import { ItemManager } from '../../items/things/ItemManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { PopManager } from '../../ui/questions/PopManager'
import { askStep, canStep, levelOf } from '../growth/growing'
import { offerUpgradeCard } from '../growth/upgradeCard'
import { primalSpirit } from './tracks'

type Ring = RowOf<'YuanShenCfg'>
/** A row of the list. */
interface Listed {
  ring: Ring
  /** The ring before it in the list. */
  before: Ring | undefined
  /** The player's last ring. */
  level: number
  /** The player's character level. */
  playerLevel: number
}

const [ENOUGH, LACKING] = ['#64ea1a', '#ff0202']
const gearOf = (ring: Ring) => DataManager.getData('EquipCfg', ring.equip)
const owned = (id: string): number => ItemManager.getAllItemCountById(id)
const needText = (name: string, have: number, count: number): string =>
  HtmlUtils.setColor(
    `${name}(${MyUtils.formatNum(have)}/${MyUtils.formatNum(count)})`,
    have >= count ? ENOUGH : LACKING,
  )

class RingRow extends Row<Listed> {
  readonly cell = this.part('ItemCell', ItemCell)
  readonly txtName = this.label('content/txtName')
  readonly txtXg = this.label('content/txtXg')
  readonly needitem = this.rich('content/needitem')
  readonly img_max = this.child('img_max')
  readonly btn_up = this.button('btn_up', () => requestRing(this.data.ring))

  show({ ring, before, level, playerLevel }: Listed): void {
    const { lv, equip, items, needLv } = ring
    this.cell.init({ id: equip, count: 1 })
    this.txtName.text = gearOf(ring)?.name ?? ''
    this.txtName.color = ItemManager.getItemColor(equip)
    const isReached = lv <= level
    this.txtXg.text = before && !isReached ? `需要${gearOf(before)?.name ?? ''}` : ''
    this.txtXg.color = lv - 1 === level ? ENOUGH : LACKING
    const needs = items.map(([id, count]) =>
      needText(ItemManager.getCfgById(id)?.name ?? '', owned(id), count),
    )
    if (playerLevel < needLv) needs.push(needText('等级', playerLevel, needLv))
    this.needitem.text = needs.join('　')
    this.needitem.node.active = !isReached
    this.img_max.active = isReached
    this.btn_up.node.active = !isReached
    this.mark('news', lv === level + 1 && canStep(primalSpirit))
  }
}

/** Requests the ring, or shows where to get the items that it costs. */
function requestRing(ring: Ring): void {
  if (offerUpgradeCard(upgradeCardType.ChuanSong, ring, levelOf(primalSpirit))) return
  const [id, count] = ring.items[0] ?? ['', 0]
  if (owned(id) >= count) askStep(primalSpirit, { lv: ring.lv })
  else PopManager.openHelp(id)
}

/** The window with all rings of the primal spirit (元神) that the player can know yet. */
export default class RingPanel extends UIPanel {
  readonly listComp = this.list('listComp', RingRow)

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent('TRACK_STEP', track => track === primalSpirit && this.refresh())
    events.addEvent(EventType.ITEM_CHANGE, () => this.draw())
  }

  override refresh(): void {
    super.refresh()
    // a phone shows four rings: the next one is the last of them
    this.listComp.scrollTo(Math.max(0, levelOf(primalSpirit) - 3))
  }

  override draw(): void {
    const rebirths = GameAPI.numberOf(ATT.net_zslevel)
    const day = ServerTimeUtils.getOpenServerDay()
    const level = levelOf(primalSpirit)
    const { level: playerLevel } = GameAPI.me
    const rings = rows('YuanShenCfg').filter(ring => ring.needZsLevel <= rebirths && ring.openDays <= day)
    this.listComp.data = rings.map((ring, i) => ({ ring, before: rings[i - 1], level, playerLevel }))
  }
}
