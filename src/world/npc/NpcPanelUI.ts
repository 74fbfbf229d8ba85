import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { DataAPI } from '../../core/DataAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { HtmlUtils } from '../../core/HtmlUtils'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { DressUIComp } from '../figures/DressUIComp'
import { NpcLink } from './NpcLink'
import './talk.css'

/** Parameters of the windows of townspeople. */
export interface NpcPars {
  /** The parameter in the row of the function. */
  par1?: string
  /** The id of the townsperson. */
  par2?: string
  /** The map to which the player was on his way. */
  par3?: unknown
}

/** The function that exchanges points from the secret realms for honour. It is always the first link. */
const HONOUR = 't284'
const FIGURE_SCALE = 1.5

/** The window of a townsperson who speaks to the player, with up to four links. */
export default class NpcPanel extends UIPanel {
  static override readonly className: string = 'NpcPanel'

  readonly txtTitle = this.label('txtTitle')
  readonly txtDesc = this.rich('txtDesc')
  readonly figure = this.part('figure', DressUIComp)
  readonly links = [0, 1, 2, 3].map(i => this.part(`btnBox/btn${i}`, NpcLink))
  npcId = ''

  override onLoad(): void {
    super.onLoad()
    this.figure.node.scale = FIGURE_SCALE
    for (const link of this.links) link.onDone = () => this.closeSelf()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.MIJING_TRACK_UPDATE, () => {
      const { npcFun = '' } = DataManager.getData('NpcCfg', this.npcId) ?? {}
      if ([npcFun].flat().includes(HONOUR)) this.links[0]?.showHonour()
    })
    events.addEvent(EventType.NPC_LEAVE_CLOSE, id => {
      if (id === this.npcId) this.closeSelf()
    })
  }

  override refresh(pars: NpcPars = {}): void {
    this.npcId = String(pars?.par2 ?? '')
    const npc = DataManager.getData('NpcCfg', this.npcId)
    this.txtTitle.text = npc?.name ?? ''
    this.figure.changeRes(npc?.resId ?? 0)
    this.figure.play()
    if (DataManager.getData('MapEnterCfg', this.npcId)?.mapIds.length)
      UIManager.instance?.showPanel(PANEL_ID.NpcSelectdMapPanel, pars)
    // it may still be open for another townsperson
    else UIManager.instance?.closePanel(PANEL_ID.NpcSelectdMapPanel)
    this.draw()
  }

  override draw(): void {
    const row = DataAPI.getNpcFunParByNpcId(this.npcId)
    const links = [
      [row?.fun1, row?.funpar1],
      [row?.fun2, row?.funpar2],
      [row?.fun3, row?.funpar3],
      [row?.fun4, row?.funpar4],
    ] as const
    for (const [i, link] of this.links.entries()) link.showFun(links[i]?.[0], links[i]?.[1])
    this.txtDesc.text = HtmlUtils.setColor(row?.desc ?? '', COLOR_CONST.DEFAULT_MAIN)
  }

  override preClose(): void {
    // the choice of maps belongs to the conversation
    UIManager.instance?.closePanel(PANEL_ID.NpcSelectdMapPanel)
  }
}
