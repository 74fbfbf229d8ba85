import { RedPointComp } from '../../hud/redpoints/RedPointComp'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TabComp } from '../../ui/widgets/TabComp'
import { hasZodiac } from '../levels/signs'
import { canRaiseAny } from '../levels/slots'
import { tracks } from '../levels/tracks'
import FumoPage from './FumoPage'

const kinds = [tracks.enchanting, tracks.starEnchanting] as const
/** The index of the tab for zodiac pieces. */
const ZODIAC_TAB = 1

/** The window of enchanting (附魔), with tabs for the ten ordinary pieces and for zodiac pieces (生肖). */
export default class FumoPanel extends UIPanel {
  readonly tab = this.part('tab', TabComp)
  /** The red dots of the tabs. The HTML names what each one shows, so they need no further code. */
  readonly dots = this.tab.node.children.map(({ name }) => this.part(`tab/${name}`, RedPointComp))
  readonly page = this.part('page', FumoPage)

  override onLoad(): void {
    super.onLoad()
    this.tab.onSelectCb = index => this.page.show(kinds[index] ?? tracks.enchanting)
  }

  override draw(): void {
    this.page.draw()
  }
  /** Opens the tab on which something can be enchanted. */
  override refresh(): void {
    this.tab.node.active = hasZodiac()
    const isForZodiac = hasZodiac() && !canRaiseAny(tracks.enchanting) && canRaiseAny(tracks.starEnchanting)
    this.tab.open(isForZodiac ? ZODIAC_TAB : 0)
  }
}
