// The mail with the prize for the fight against the world boss (世界首领).
import { rows } from '../rows'

export default rows('MailCfg', [
  { id: 'mail_giant', content: '世界首领积分奖励' },
  {
    id: 'mail_giant_text',
    content: '少侠，您在讨伐世界首领中名列第<color=#ffcf6a>p{1}</color>名，奖励随信送上，请查收。',
  },
])
