import { EffectUIComp } from '../widgets/EffectUIComp'
import { PANEL_ID } from './PANEL_ID'
import UIManager from './UIManager'
import { UIPanel } from './UIPanel'

/** A place for whatever somebody wants to try for a moment. */
export default class TestPanel extends UIPanel {
  readonly effect = this.part('effect', EffectUIComp)
  readonly btn = this.button('btn', () => {
    UIManager.instance?.showOrHidePanel(PANEL_ID.ActivityPanel)
    UIManager.instance?.closePanel(PANEL_ID.ActivityPanel)
  })
}
