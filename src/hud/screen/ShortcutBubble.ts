import { ShortcutBtnType } from '../../config/enums'
import { tween } from '../../engine/tween'
import { ComponentBase } from '../../ui/panels/UIBase'

/** Something that waits for the player, such as a mail or an application. */
export interface Shortcut {
  type: ShortcutBtnType
  /** What a click on the bubble does. */
  cb?: (() => void) | undefined
  /** How many of them wait. */
  count?: number | undefined
  /** Whether the bubble remains after a click. */
  stays?: boolean | undefined
}
declare module '../../core/events' {
  interface Events {
    /** 1 adds the bubble or updates its number, 0 removes it. */
    SHORTCUT_UPDATE: [change: 0 | 1, shortcut: Shortcut]
  }
}

/** The words on the bubbles. The red packet needs none, since its picture says what it is. */
const names: Record<ShortcutBtnType, string> = {
  [ShortcutBtnType.Mail]: '邮件',
  [ShortcutBtnType.Friend]: '好友',
  [ShortcutBtnType.Family]: '行会',
  [ShortcutBtnType.Team]: '组队',
  [ShortcutBtnType.HBRecycle]: '',
  [ShortcutBtnType.BossHelp]: '求助',
  [ShortcutBtnType.FamilyZjl]: '召集',
  [ShortcutBtnType.FamilyHb]: '合并',
  [ShortcutBtnType.Msg]: '消息',
  [ShortcutBtnType.Cangyuedao]: '苍月',
  [ShortcutBtnType.FamilyRedPackage]: '红包',
}

/** A bubble above the bottom bar, which shakes from time to time until the player clicks it. */
export default class ShortcutBubble extends ComponentBase {
  static override readonly className: string = 'ShortcutBubble'

  readonly icon = this.sprite('icon')
  readonly txtName = this.label('label')
  readonly count = this.label('count')

  /** The latest shortcut of this type, whose callback a click runs. */
  shortcut: Shortcut | undefined

  show(shortcut: Shortcut, icon = 'main_bell'): void {
    this.shortcut = shortcut
    const { type, count = 0 } = shortcut
    const isRedPacket = type === ShortcutBtnType.HBRecycle
    this.icon.frame = isRedPacket ? 'mainui_piaoqiu_hb' : icon
    this.txtName.text = names[type]
    this.count.text = count > 1 && !isRedPacket ? count : ''
  }

  /** Shakes the bubble again and again. `tag` is that of the main screen, whose end also ends the animation. */
  wiggle(tag: number): void {
    tween(this.node)
      .tag(tag)
      .delay(3)
      .to(0.06, { angle: -10 })
      .to(0.12, { angle: 20 })
      .to(0.06, { angle: 0 })
      .repeatForever()
      .start()
  }
}
