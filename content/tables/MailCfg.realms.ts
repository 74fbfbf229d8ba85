// The mails with the prizes of the springs, the secret realm and the contest for the turtles (洞天福地, 秘境, 跨服争霸).
import { rows } from '../rows'

export default rows('MailCfg', [
  {
    id: 'mail_springs',
    content: '少侠，您在<color=#ffcf6a>洞天福地</color>中行囊已满，没能收下之物随信送上，请查收。',
  },
  {
    id: 'mail_realm',
    content:
      '少侠，秘境已经关闭。<br/>您以<color=#ffcf6a>p{2}</color>分位列第<color=#ffcf6a>p{1}</color>名，奖励随信送上，请查收。',
  },
  {
    id: 'mail_turtles',
    content:
      '少侠，跨服争霸已经落幕。<br/>您以<color=#ffcf6a>p{2}</color>分位列第<color=#ffcf6a>p{1}</color>名，奖励随信奉上，请查收。',
  },
])
