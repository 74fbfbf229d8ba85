import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { SPONSORS } from '../../ui/panels/windows'
import { plainBowl, upgradedBowl } from './bowls'

const line = (charms: number): string =>
  HtmlUtils.setColor(`聚宝<color=#00ff00>${charms}</color>灵符`, 'DACEB8')

/** Shows how much more the upgraded bowl gives, and leads to the page where it is bought. */
export default class JuBaoPenUpLvPanel extends UIPanel {
  readonly txtNow = this.rich('txtNow')
  readonly txtThen = this.rich('txtThen')
  readonly btnUp = this.button('btnUp', () => this.#go())
  readonly link = this.rich('link')

  override onLoad(): void {
    super.onLoad()
    this.sprite('imgNow').show(plainBowl)
    this.sprite('imgThen').show(upgradedBowl)
    // the sum of a day's free claims, from the plain and from the upgraded bowl
    this.txtNow.text = line(200)
    this.txtThen.text = line(500)
    this.link.text = '<color=#00ff00><u>前往激活钻石特权</u></color>'
    this.click('link', () => this.#go())
  }

  #go(): void {
    this.closeSelf()
    // makes the page show the player where the bowl is upgraded
    GameAPI.me.jubaopenEffect = true
    UIManager.instance?.showPanel(...SPONSORS)
  }
}
