// The mail with a treasure of the trial tower (天关) that a player had no room for.
import { rows } from '../rows'

export default rows('MailCfg', [
  { id: 'mail_trial', content: '天关宝藏' },
  {
    id: 'mail_trial_text',
    content: '少侠，您通过天关第<color=#ffcf6a>p{1}</color>层时行囊已满，宝藏现随信送上，请查收。',
  },
])
