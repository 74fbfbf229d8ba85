import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { ComponentBase } from '../../ui/panels/UIBase'
import { TipsComp } from '../../ui/tips/TipsComp'
import { TIPS_TYPE } from '../../ui/tips/TipsManager'
import { CdMaskComp } from '../../ui/widgets/CdMaskComp'
import { SkillManager } from '../skills/SkillManager'
import { type BuffRecord, PERMANENT } from './BuffManager'

interface Countdown {
  left: number
  whole: number
}

/** What of a buff is counted down: its lock as long as that runs, then its duration. Nothing for one that stays. */
export function countdownOf({ buffEnd, lock, lockEnd, addTime }: BuffRecord): Countdown | null {
  const now = ServerTimeUtils.clientTime
  if (buffEnd - now > PERMANENT) return null
  const end = lock > 0 && lockEnd > now ? lockEnd : buffEnd
  return end > now ? { left: end - now, whole: end - addTime } : null
}

/** A small picture of a buff, over which its time runs; touched it tells what the buff does. */
export default class BuffComp extends ComponentBase {
  static override readonly className: string = 'BuffComp'

  readonly imgIcon = this.sprite('imgIcon')
  readonly cdMask = this.part('cdMask', CdMaskComp)
  readonly tips = this.part('imgIcon', TipsComp)

  init(buff: BuffRecord): void {
    void this.imgIcon.load(SkillManager.getSkillIcon(buff.model.icon ?? '', 'framed'))
    this.cdMask.reset()
    const time = countdownOf(buff)
    // what stays isn't used up
    this.cdMask.node.active = time !== null
    if (time) this.cdMask.runCd(time.left, time.whole)
    this.tips.setData(buff, TIPS_TYPE.BUFF_TIPS)
  }
}
