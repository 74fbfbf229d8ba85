import { HtmlUtils } from '../../core/HtmlUtils'
import { UIPanel } from '../../ui/panels/UIPanel'
import { editions, hasSwitch } from '../channel/editions'
import { Pfconst } from '../channel/Pfconst'
import { LoginManager } from '../login/LoginManager'

const strong = (text: unknown): string => HtmlUtils.setColor(HtmlUtils.escape(text), '#fbe047')
const quoted = (text: unknown): string => `"${strong(text)}"`

/** The window of the customer service (客服): how to reach it, and its gifts. */
export default class SuperServicePanel extends UIPanel {
  readonly imgQrCode = this.sprite('imgQrCode')
  readonly txt_weChatNumb = this.label('txt_weChatNumb')

  override draw(): void {
    const { account = '', content_1 = '' } = LoginManager.instance.serViewInfo ?? {}
    const isGiving = hasSwitch('serviceGifts', Pfconst.pid)
    const lines = [
      `打开微信右上角点击${quoted('+')}或打开${strong('扫一扫')}`,
      isGiving
        ? `领取${quoted('1000000')}灵符`
        : `搜索${quoted(account)}或${strong('扫描二维码')}关注微信公众号`,
      isGiving ? `每日${quoted('500000')}灵符` : `点击${quoted(content_1)}即可获得激活码`,
      `游戏内${quoted('打开设置')}使用激活码`,
    ]
    for (const [i, line] of lines.entries()) this.rich(`txt_${i + 1}`).text = HtmlUtils.setHtmlTextColor(line)
    this.child('txt_4').active = !isGiving
    this.txt_weChatNumb.text = `微信公众号：${account}`
    void this.#showCode()
  }

  async #showCode(): Promise<void> {
    if (!editions.imageHost) return
    const name = encodeURIComponent(Pfconst.pid)
    const url = `${editions.imageHost}/lorecrest_p3/kefu/${name}.jpg?v=${Math.random()}`
    if ((await this.imgQrCode.load(url)) && this.isValid) this.imgQrCode.node.active = true
  }
}
