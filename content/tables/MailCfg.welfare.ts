// The mail with the prize of a welfare boss (福利首领) that a player couldn't receive at once.
import { rows } from '../rows'

export default rows('MailCfg', [
  { id: 'mail_welfare', content: '首领福利' },
  {
    id: 'mail_welfare_text',
    content: '少侠，您击败<color=#ffcf6a>p{1}</color>所得的福利未能当场领取，现随信送上，请查收。',
  },
])
