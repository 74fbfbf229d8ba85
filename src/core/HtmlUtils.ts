import { COLOR_CONST } from '../config/enums'

const withHash = (color: string) => (/^[0-9a-f]{6}$/i.test(color) ? `#${color}` : color)

/**
 * Builds the markup of rich-text labels. The texts handed in may hold markup of their own; what players typed
 * or the server sent goes through `escape` first, or a name could bring its own click tag.
 */
export class HtmlUtils {
  /** A text that shows as it is, whatever it holds. */
  static escape(text: unknown): string {
    return String(text ?? '')
      .replaceAll('&', '&amp;')
      .replaceAll('<', '&lt;')
      .replaceAll('>', '&gt;')
  }

  static setColor(text: string | number, color: string, size?: number): string {
    const colored = `<color=${withHash(color)}>${text}</color>`
    return size ? `<size=${size}>${colored}</size>` : colored
  }
  static setHtmlTextColor(text: string | number, color: string = COLOR_CONST.DEFAULT_MAIN): string {
    return HtmlUtils.setColor(text, color)
  }
  static addOutline(richText: string, color = '#000000'): string {
    return `<outline color=${withHash(color)} width=2>${richText}</outline>`
  }
  static addUnderline(text: string): string {
    return `<u>${text}</u>`
  }

  /**
   * A part that can be clicked. The label's click handler gets the parameter as JSON text; letters that could
   * end the tag are written as JSON escapes.
   */
  static addClick(parameter: unknown, richText: string): string {
    const json = JSON.stringify(parameter).replace(
      /[<>&']/g,
      letter => `\\u${letter.charCodeAt(0).toString(16).padStart(4, '0')}`,
    )
    return `<on click='_onRichClick' param='${json}'>${richText}</on>`
  }
  /** A link that runs a command list. */
  static addLinkHtml(
    text: string | number,
    command: readonly unknown[] | null | undefined,
    color: string = COLOR_CONST.DEFAULT_MAIN,
  ): string {
    return HtmlUtils.addClick(command ?? [], HtmlUtils.addUnderline(HtmlUtils.setColor(text, color)))
  }
  /** A link that shows an item's tooltip. */
  static addItemTipsHtml(itemId: string | number, text: string, color: string): string {
    const link = HtmlUtils.addUnderline(HtmlUtils.setColor(text, color))
    return HtmlUtils.addClick({ type: 'itemTips', data: itemId }, link)
  }
  /** The link of a broadcast; the command's words are joined by commas. */
  static addClickHtml(command: string, text: string): string {
    return HtmlUtils.addClick({ type: 'tv', data: command }, HtmlUtils.addUnderline(text))
  }

  static scaleHtmlText(richText: string, factor: number): string {
    return richText.replace(/<size=([\d.]+)>/g, (_, size) => `<size=${Math.round(Number(size) * factor)}>`)
  }
  /** Line ends become line breaks. */
  static dealText(richText: string): string {
    return richText.replace(/\r?\n/g, '<br/>')
  }

  static getRandomColor(): string {
    return `#${Math.floor(Math.random() * 0x1000000)
      .toString(16)
      .padStart(6, '0')}`
  }
}
