// The mails with the prizes of the lucky wheels (转盘).
import { rows } from '../rows'

export default rows('MailCfg', [
  {
    id: 'mail_drawn',
    content: '少侠，您在<color=#ffcf6a>p{1}</color>中抽得的奖品还未收入囊中，现随信送上，请查收。',
  },
  { id: 'mail_luckiest', content: '少侠，上周稀世转盘数您转得最勤，福星高照！随信奉上超级幸运星一枚。' },
])
