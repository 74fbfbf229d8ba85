import { COLOR_CONST } from '../../config/enums'
import { TimeDisplay } from '../../core/DateUtils'
import { HtmlUtils } from '../../core/HtmlUtils'
import { IMG_URL_TYPE, RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { ComponentBase } from '../../ui/panels/UIBase'
import { TimerComp } from '../../ui/widgets/TimerComp'
import type { ActivityRow } from './ActivityPage'

/** Festivals for which the landscape changes: `ActivityHead.css` has how. */
const scenes = ['newYear', 'double']
/** Ms: a thousand days. */
const FAR = 86_400_000_000

/** The banner of an activity: what it is, what it is about, and for how long. */
export default class ActivityHead extends ComponentBase {
  static override readonly className: string = 'ActivityHead'

  readonly tagSpr = this.sprite('tagSpr')
  readonly activityName = this.label('activityName')
  readonly activityInfo = this.rich('activityInfo')
  readonly left = this.child('left')
  readonly caption = this.label('left/caption')
  readonly downTime = this.part('left/downTime', TimerComp)

  /** With a heading the description begins with it. */
  show(row: ActivityRow, heading = ''): void {
    const { activeName = '', desc = '', activenameimg, iconLeft } = row
    const festival = 'festivals' in row ? row.festivals?.[0] : undefined
    for (const name of scenes) this.mark(name, name === festival)
    this.activityName.text = activeName
    this.activityInfo.text = `${heading && HtmlUtils.setColor(`${heading}：`, COLOR_CONST.YELLOW)}${desc}`
    // some pages find there what they show, one id after the other
    const picture = [activenameimg, iconLeft].find(name => name && !name.includes(',')) ?? 'huodong'
    void this.tagSpr.load(RemoveLoadUtils.getImgUrl(picture, '', IMG_URL_TYPE.KFHUIMG_NAME))
  }

  /** Nothing counts down where no time is given, or no end is in sight. */
  countDown(ms: number | null): void {
    this.downTime.clear()
    this.left.active = ms !== null && ms < FAR
    if (ms === null || ms >= FAR) return
    this.downTime.init({ endText: '已结束', display: TimeDisplay.DISPLAY_11 })
    this.downTime.countDown(ms)
  }
}
