import { ShortcutBtnType } from '../../../config/enums'
import { EventProxy } from '../../../core/EventProxy'
import { EventType } from '../../../core/EventType'
import { prefabs } from '../../../engine/page/prefabs'
import { onTouch } from '../../../engine/touch'
import { ComponentBase } from '../../../ui/panels/UIBase'
import { refuseOnCrossServerMap } from '../../systems/systemButtons'
import ShortcutBubble, { type Shortcut } from '../ShortcutBubble'

/** The icons of the bubbles. The red packet (`HBRecycle`) has a picture of its own. */
const icons: Partial<Record<ShortcutBtnType, string>> = {
  [ShortcutBtnType.Team]: 'main_team',
  [ShortcutBtnType.Mail]: 'main_mail',
  [ShortcutBtnType.Friend]: 'main_friend',
  [ShortcutBtnType.Family]: 'main_family',
  [ShortcutBtnType.FamilyZjl]: 'main_zjl',
  [ShortcutBtnType.FamilyHb]: 'main_zjl',
  [ShortcutBtnType.BossHelp]: 'main_beacon',
  [ShortcutBtnType.Msg]: 'main_msg',
  [ShortcutBtnType.Cangyuedao]: 'main_cangyuedao',
  [ShortcutBtnType.FamilyRedPackage]: 'main_hbrecycle',
}
/** Bubbles that also work on cross-server maps. */
const everywhere: readonly ShortcutBtnType[] = [ShortcutBtnType.FamilyZjl, ShortcutBtnType.Msg]

/** The bubbles for things that wait for the player, at most one of each type. */
export class Bubbles extends ComponentBase {
  static override readonly className: string = 'Bubbles'

  readonly shortcutNodeMap = new Map<ShortcutBtnType, ShortcutBubble>()

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.SHORTCUT_UPDATE, this.handleTipsShortcutBtn, this)
  }

  /** Adds or updates a bubble (1), or removes it (0). */
  handleTipsShortcutBtn(change: 0 | 1, shortcut: Shortcut): void {
    if (change === 1) this.addShortcutBtn(shortcut)
    else this.#remove(shortcut.type)
  }

  #remove(type: ShortcutBtnType): void {
    this.shortcutNodeMap.get(type)?.node.destroy()
    this.shortcutNodeMap.delete(type)
  }

  addShortcutBtn(shortcut: Shortcut): void {
    const { type } = shortcut
    const known = this.shortcutNodeMap.get(type)
    if (known) {
      known.show(shortcut, icons[type])
      return
    }
    const bubble = prefabs.get('mainui/ShortcutBubble')?.make().getComponent(ShortcutBubble)
    if (!bubble) return
    bubble.show(shortcut, icons[type])
    this.node.addChild(bubble.node)
    this.shortcutNodeMap.set(type, bubble)
    bubble.own(onTouch(bubble.node, 'click', () => this.#click(bubble.shortcut)))
    bubble.wiggle(this.uid)
  }

  #click(shortcut: Shortcut | undefined): void {
    if (!shortcut) return
    const { type, cb, stays } = shortcut
    if (!everywhere.includes(type) && refuseOnCrossServerMap()) return
    // removed first, because the callback may add the bubble again
    if (!stays) this.#remove(type)
    cb?.()
  }
}
