import { COLOR_CONST } from '../../config/enums'
import { HtmlUtils } from '../../core/HtmlUtils'
import { MyUtils } from '../../core/MyUtils'

/**
 * The owned and the needed amount: green if it is enough, red if not. With `isShort`, the needed amount is shortened
 * like the owned one: "12万".
 */
export function costText(have: number, need: number, { isShort = false, join = '/' } = {}): string {
  const color = have >= need ? COLOR_CONST.GREEN : COLOR_CONST.RED
  const owned = HtmlUtils.setColor(MyUtils.formatNum(have), color)
  return HtmlUtils.setColor(
    `${owned}${join}${isShort ? MyUtils.formatNum(need) : need}`,
    COLOR_CONST.DEFAULT_MAIN,
  )
}

/** Adds an outline, for texts without a background. "daver" is the game's word for the dark colour. */
export const outlined = (text: string): string => `<outline color=daver width=2>${text}`
