export { ShortcutBubble as default } from '../../ShortcutBubble'
