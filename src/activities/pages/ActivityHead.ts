import { COLOR_CONST } from '../../config/enums'
import { TimeDisplay } from '../../core/DateUtils'
import { HtmlUtils } from '../../core/HtmlUtils'
import { IMG_URL_TYPE, RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { ComponentBase } from '../../ui/panels/UIBase'
import { TimerComp } from '../../ui/widgets/TimerComp'
import type { ActivityRow } from './ActivityPage'

/** The festivals for which the banner has another landscape, which is drawn by `ActivityHead.css`. */
const scenes = ['newYear', 'double']
/** The longest countdown that is shown: a thousand days, in ms. */
const MAX_COUNTDOWN = 86_400_000_000

/** The banner of an activity: its name, its description and its remaining time. */
export default class ActivityHead extends ComponentBase {
  static override readonly className: string = 'ActivityHead'

  readonly tagSpr = this.sprite('tagSpr')
  readonly activityName = this.label('activityName')
  readonly activityInfo = this.rich('activityInfo')
  readonly left = this.child('left')
  readonly caption = this.label('left/caption')
  readonly downTime = this.part('left/downTime', TimerComp)

  /** Shows the name and the description, which begins with `heading` if there is one. */
  show(row: ActivityRow, heading = ''): void {
    const { activeName = '', desc = '', activenameimg, iconLeft, festivals = [] } = row
    for (const name of scenes) this.mark(name, name === festivals[0])
    this.activityName.text = activeName
    this.activityInfo.text = `${heading && HtmlUtils.setColor(`${heading}：`, COLOR_CONST.YELLOW)}${desc}`
    // on some pages `activenameimg` isn't the name of a picture, but a list of ids
    const picture = [activenameimg, iconLeft].find(name => name && !name.includes(',')) ?? 'huodong'
    void this.tagSpr.load(RemoveLoadUtils.getImgUrl(picture, '', IMG_URL_TYPE.KFHUIMG_NAME))
  }

  /** Starts the countdown. It is hidden if there is no end, or if that is very far away. */
  countDown(ms: number | null): void {
    this.downTime.clear()
    this.left.active = ms !== null && ms < MAX_COUNTDOWN
    if (ms === null || ms >= MAX_COUNTDOWN) return
    this.downTime.init({ endText: '已结束', display: TimeDisplay.DISPLAY_11 })
    this.downTime.countDown(ms)
  }
}
