import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { ComponentBase } from '../../ui/panels/UIBase'
import { TipsComp } from '../../ui/tips/TipsComp'
import { TIPS_TYPE } from '../../ui/tips/TipsManager'
import { CdMaskComp } from '../../ui/widgets/CdMaskComp'
import { SkillManager } from '../skills/SkillManager'
import { type BuffRecord, PERMANENT } from './BuffManager'

interface Countdown {
  left: number
  total: number
}

/** The countdown of a buff in ms: of its lock while that runs, then of its duration. Null for a permanent buff. */
export function countdownOf({ buffEnd, lock, lockEnd, addTime }: BuffRecord): Countdown | null {
  const now = ServerTimeUtils.clientTime
  if (buffEnd - now > PERMANENT) return null
  const end = lock > 0 && lockEnd > now ? lockEnd : buffEnd
  return end > now ? { left: end - now, total: end - addTime } : null
}

/** The icon of a buff with its remaining time. A touch shows a tip that describes the buff. */
export default class BuffComp extends ComponentBase {
  static override readonly className: string = 'BuffComp'

  readonly imgIcon = this.sprite('imgIcon')
  readonly cdMask = this.part('cdMask', CdMaskComp)
  readonly tips = this.part('imgIcon', TipsComp)

  init(buff: BuffRecord): void {
    void this.imgIcon.load(SkillManager.getSkillIcon(buff.model.icon ?? '', 'framed'))
    this.cdMask.reset()
    const time = countdownOf(buff)
    // a permanent buff shows no remaining time
    this.cdMask.node.active = time !== null
    if (time) this.cdMask.runCd(time.left, time.total)
    this.tips.setData(buff, TIPS_TYPE.BUFF_TIPS)
  }
}
