import { rows } from '../rows'

export default rows('MailCfg', [
  {
    id: 'mail_guildking',
    content:
      '少侠，<color=#ffcf6a>p{1}</color>已被击败！<br/>贵会的伤害排名第<color=#ffcf6a>p{2}</color>，参与奖励随信送上，请查收。',
  },
  {
    id: 'mail_guildtrial',
    content:
      '少侠，今日的行会试炼已经结束。<br/>贵会的伤害排名第<color=#ffcf6a>p{1}</color>，您另得行会贡献<color=#ffcf6a>p{2}</color>点，奖励随信送上，请查收。',
  },
  {
    id: 'mail_guildtrial_left',
    content:
      '少侠，今日的行会试炼已经结束。<br/>您已不在行会之中，未计入行会排名，出力之酬仍随信送上，请查收。',
  },
])
