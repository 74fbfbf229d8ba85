// The mail with the prize of a cross-server dungeon (跨服副本) that a player couldn't receive at once.
import { rows } from '../rows'

export default rows('MailCfg', [
  { id: 'mail_dungeon', content: '副本战利品' },
  {
    id: 'mail_dungeon_text',
    content: '少侠，您通关<color=#ffcf6a>p{1}</color>的战利品未能当场领取，现随信送上，请查收。',
  },
])
