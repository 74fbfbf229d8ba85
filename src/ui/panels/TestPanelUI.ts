import { EffectUIComp } from '../widgets/EffectUIComp'
import { PANEL_ID } from './PANEL_ID'
import UIManager from './UIManager'
import { UIPanel } from './UIPanel'

/** An empty panel in which developers can try something. */
export default class TestPanel extends UIPanel {
  readonly effect = this.part('effect', EffectUIComp)
  /** Tries what happens if a window is closed while it is still opening. */
  readonly btn = this.button('btn', () => {
    UIManager.instance?.showOrHidePanel(PANEL_ID.ActivityPanel)
    UIManager.instance?.closePanel(PANEL_ID.ActivityPanel)
  })
}
