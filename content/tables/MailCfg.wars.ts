// The mails with the prizes of the wars between guilds and servers (霸业大厅).
import { LEAST_STAY_MINUTES } from '../pvp/wars'
import { rows } from '../rows'

const gold = (text: string) => `<color=#ffcf6a>${text}</color>`

export default rows('MailCfg', [
  { id: 'mail_war', content: '战功封赏' },
  {
    id: 'mail_war_won',
    content: `少侠，${gold('p{1}')}之中，您所在的${gold('p{2}')}力压群雄。战利随信奉上，请查收。`,
  },
  {
    id: 'mail_war_lost',
    content: `少侠，${gold('p{1}')}已经落幕，此番${gold('p{2}')}技高一筹。您浴血奋战，薄礼随信奉上，请查收。`,
  },
  {
    id: 'mail_war_open',
    content: `少侠，${gold('p{1}')}已经落幕，王座空悬，无人入主。您守到了最后一刻，薄礼随信奉上，请查收。`,
  },
  {
    id: 'mail_war_pool',
    content: `少侠，您的行会赢得了${gold('p{1}')}，沙城奖池中属于您的一份灵符随信奉上，请查收。`,
  },
  {
    id: 'mail_war_floor',
    content: `少侠，${gold('p{1}')}已经落幕，您止步于第${gold('p{2}')}层，荣誉随信奉上，请查收。`,
  },
  {
    id: 'mail_war_place',
    content: `少侠，${gold('p{1}')}已经落幕，您所在的行会位列第${gold('p{2}')}名，奖励随信奉上，请查收。`,
  },
  {
    id: 'mail_war_points',
    content: `少侠，${gold('p{1}')}已经落幕，您的个人积分奖励随信奉上，请查收。参战满${LEAST_STAY_MINUTES}分钟，另有行会排名奖励。`,
  },
  {
    id: 'mail_war_lands',
    content: `少侠，${gold('p{1}')}已经落幕，您的行会占下${gold('p{2}')}块领土，奖励随信奉上，请查收。`,
  },
])
