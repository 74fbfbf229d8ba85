// The mails about guilds (行会).
import { rows } from '../rows'

export default rows('MailCfg', [
  { id: 'mail_guild', content: '行会来信' },
  {
    id: 'mail_guild_led',
    content:
      '少侠，您外出多日，行会<color=#ffcf6a>p{1}</color>的会长一职已由<color=#ffcf6a>p{2}</color>接任。<br/>会中兄弟仍盼您常回来看看。',
  },
  {
    id: 'mail_guild_lead',
    content: '少侠，您外出期间，行会<color=#ffcf6a>p{1}</color>的会长一职已交到您手中，请早日回来主持会务。',
  },
  {
    id: 'mail_guild_in',
    content: '少侠，行会<color=#ffcf6a>p{1}</color>已通过您的申请，您如今是其中一员。',
  },
  {
    id: 'mail_guild_out',
    content: '少侠，您外出期间已被移出行会<color=#ffcf6a>p{1}</color>，可另择行会加入。',
  },
  {
    id: 'mail_guild_merged',
    content:
      '少侠，您外出期间，行会<color=#ffcf6a>p{1}</color>已并入<color=#ffcf6a>p{2}</color>，您如今是新行会的一员。',
  },
  {
    id: 'mail_guild_store',
    content: '少侠，行会<color=#ffcf6a>p{1}</color>已经解散，行会仓库中的装备随信送上，请查收。',
  },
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
