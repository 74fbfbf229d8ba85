import { COLOR_CONST } from '../../config/enums'
import { HtmlUtils } from '../../core/HtmlUtils'
import { MyUtils } from '../../core/MyUtils'

/** What one has against what is needed: green when it is enough, red when not. Both are short if `isShort`: "12万". */
export function costText(have: number, need: number, { isShort = false, join = '/' } = {}): string {
  const color = have >= need ? COLOR_CONST.GREEN : COLOR_CONST.RED
  const owned = HtmlUtils.setColor(MyUtils.formatNum(have), color)
  return HtmlUtils.setColor(
    `${owned}${join}${isShort ? MyUtils.formatNum(need) : need}`,
    COLOR_CONST.DEFAULT_MAIN,
  )
}

/** The same for places without a ground of their own. The name of the colour is the game's word for the dark one. */
export const outlined = (text: string): string => `<outline color=daver width=2>${text}`
