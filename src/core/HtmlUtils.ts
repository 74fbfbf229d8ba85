import { COLOR_CONST } from '../config/enums'

const withHash = (color: string) => (/^[0-9a-f]{6}$/i.test(color) ? `#${color}` : color)

/**
 * Builds the markup of rich-text labels. The texts passed in may contain markup. Texts that players typed or the server
 * sent must go through `escape` first, or a name could contain its own click tag.
 */
export class HtmlUtils {
  /** Escapes a text, so that it is shown exactly as it is. */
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
   * A part that can be clicked. The label's click handler receives the parameter as JSON text. Characters that could
   * end the tag are written as JSON escapes.
   */
  static addClick(parameter: unknown, richText: string): string {
    const json = JSON.stringify(parameter).replace(
      /[<>&']/g,
      character => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`,
    )
    return `<on click='_onRichClick' param='${json}'>${richText}</on>`
  }
  /** A link that runs a command. */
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
  /** A link in a broadcast. The parts of its command are joined by commas. */
  static addClickHtml(command: string, text: string): string {
    return HtmlUtils.addClick({ type: 'tv', data: command }, HtmlUtils.addUnderline(text))
  }

  static scaleHtmlText(richText: string, factor: number): string {
    return richText.replace(/<size=([\d.]+)>/g, (_, size) => `<size=${Math.round(Number(size) * factor)}>`)
  }
  /** Turns line ends into line breaks of the markup. */
  static dealText(richText: string): string {
    return richText.replace(/\r?\n/g, '<br/>')
  }

  static getRandomColor(): string {
    return `#${Math.floor(Math.random() * 0x1000000)
      .toString(16)
      .padStart(6, '0')}`
  }
}
