import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { Lang } from '../../config/Lang'
import { EventProxy } from '../../core/EventProxy'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { PfManger } from '../../platform/channel/PfManger'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { Officer } from './Officer'
import { SiegePage } from './SiegePage'

/** The number of texts in `Lang` that make up the rules: `pc_hczb_1` and so on. */
const PIECES = 12

/** An office with its holder, and the button by which the lord gives it away. */
class Place extends Officer {
  static override readonly className: string = 'Place'

  office = 0
  officers: Message<'GongshaMsgPanelResp'>['list'] = []
  readonly btnRenMing = this.button('btnRenMing', () =>
    UIManager.instance?.showPanel(PANEL_ID.GongShaAppointPanel, { players: this.officers, pos: this.office }),
  )
}

/** The page of the siege of the city (沙城决战), with the officers whom its lord has appointed. */
export default class GongshaView extends SiegePage {
  static override readonly className: string = 'GongshaView'

  protected readonly map = 'm14011'
  protected readonly cityRequest = ProtoId.C_108
  protected readonly cityReply = ProtoId.S_108
  protected readonly titles = ['sbk001', 'sbk002']
  readonly btnGift = this.button('btnGift', () =>
    UIManager.instance?.showPanel(PANEL_ID.HuangchengjuanxianPanel),
  )
  readonly places = [0, 1, 2, 3, 4].map(office => this.part(`role${office}`, Place))

  protected nextStart() {
    return ActiveManager.instance.getGongshaOpenLeftTime()
  }
  protected rules(): string {
    if (PfManger.isBellwyn) return Lang.pc_hczb_0
    const pieces: Record<string, unknown> = Lang
    return Array.from({ length: PIECES }, (_, i) => pieces[`pc_hczb_${i + 1}`]).join('')
  }

  override onLoad(): void {
    super.onLoad()
    // the template becomes the name of the office
    for (const [office, { txtOffice }] of this.places.entries())
      txtOffice.text = GameUtils.parseText('gongshaTitle{p{0}}', [String(office)])
    EventProxy.create(this.node).addEvent(ProtoId.S_109, result => {
      if (result === 0) NetAPI.sendMsg(ProtoId.C_108)
    })
  }

  protected drawCity({ list }: Message<'GongshaMsgPanelResp'>): void {
    // the first one is the lord himself
    const [lord] = list
    const isLord = lord?.name !== '' && lord?.id === GameAPI.selfId
    for (const [office, place] of this.places.entries()) {
      place.office = office
      place.officers = list
      place.show(list[office])
      place.btnRenMing.node.active = isLord && office > 0 && !list[office]?.name
    }
  }
}
