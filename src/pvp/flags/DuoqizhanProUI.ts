import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { format, Lang } from '../../config/Lang'
import { EventProxy } from '../../core/EventProxy'
import { HtmlUtils } from '../../core/HtmlUtils'
import { UIPanel } from '../../ui/panels/UIPanel'

/** The progress of taking the flag in whose circle the player is. */
export default class DuoqizhanProPanel extends UIPanel {
  readonly txt_family = this.rich('txt_family')
  readonly bar = this.progress('progress')

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(ProtoId.S_133, (_result, capture) => {
      if (capture?.isTaking === 1) this.refresh(capture)
    })
  }
  override refresh(capture?: Message<'FlagCapture'>): void {
    if (!capture) return
    const { progress, total, guildName } = capture
    this.txt_family.text = format(Lang.dqz_family_info, HtmlUtils.escape(guildName))
    this.bar.show(progress, total)
  }
}
