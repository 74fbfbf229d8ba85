import '../siege/siege.css'
import type { EyePlayer } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { EventPage } from '../../activities/pages/EventPage'
import { DataManager } from '../../config/DataManager'
import { Lang } from '../../config/Lang'
import { EventProxy } from '../../core/EventProxy'
import { HtmlUtils } from '../../core/HtmlUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { PfManger } from '../../platform/channel/PfManger'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import { Officer } from '../siege/Officer'

/** The titles from left to right, the highest in the middle. */
const TITLES = ['jjsy02', 'jjsy01', 'jjsy03'] as const

class Holder extends Officer {
  static override readonly className: string = 'Holder'

  readonly title = this.part('title', EffectUIComp)
}

/** The page of the feast of arms (竞技盛宴): its rules, its hours, and the holders of its titles. */
export default class LiudaolunhuiView extends EventPage {
  static override readonly className: string = 'LiudaolunhuiView'

  protected override readonly activityId = 'hd020'
  protected override readonly host = PANEL_ID.BayedatingPanel
  protected override readonly captions = ['基本规则', '战斗规则', '奖励规则']
  protected override readonly explanation = [Lang.sixtower2, Lang.sixtower1] as const
  readonly holders = TITLES.map((_, i) => this.part(`slot${i}`, Holder))

  override onLoad(): void {
    super.onLoad()
    for (const [i, id] of TITLES.entries()) {
      const effect = this.holders[i]?.title
      if (!effect) continue
      effect.play(DataManager.getData('TitleCfg', id)?.resId ?? 0)
    }
    EventProxy.create(this.node).addEvent(ProtoId.S_124, (result, holders) => {
      if (result !== 0 || !holders) return
      for (const holder of holders.list) {
        const place = TITLES.indexOf(holder.titleId as (typeof TITLES)[number])
        // the message contains all fields that a figure needs
        this.holders[place]?.show(holder as Partial<EyePlayer> as EyePlayer, holder.name)
      }
    })
  }
  override draw(): void {
    super.draw()
    for (const holder of this.holders) holder.show(undefined)
    NetAPI.sendMsg(ProtoId.C_124)
  }

  protected override rules() {
    const { sixtower1, sixtower2, sixtower3 } = PfManger.isBellwyn
      ? Lang.txt_sys_desc_bellwyn
      : Lang.txt_sys_desc
    return [sixtower1, sixtower2, sixtower3].map(text => HtmlUtils.addOutline(text))
  }
}
