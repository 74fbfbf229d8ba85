// The mails with the prizes of the arenas (巅峰战场).
import { rows } from '../rows'

export default rows('MailCfg', [
  { id: 'mail_arena', content: '竞技奖励' },
  {
    id: 'mail_arena_won',
    content: '少侠，您在<color=#ffcf6a>p{1}</color>中旗开得胜，薄礼随信奉上，请查收。',
  },
  {
    id: 'mail_arena_lost',
    content: '少侠，您在<color=#ffcf6a>p{1}</color>中惜败，虽败犹荣，薄礼随信奉上，请查收。',
  },
  {
    id: 'mail_arena_drawn',
    content: '少侠，您在<color=#ffcf6a>p{1}</color>中与对手不分胜负，薄礼随信奉上，请查收。',
  },
  {
    id: 'mail_arena_audition',
    content: '少侠，您在<color=#ffcf6a>p{1}</color>中未能晋级，薄礼随信奉上，来日再战。',
  },
  {
    id: 'mail_arena_place',
    content:
      '少侠，您在<color=#ffcf6a>p{1}</color>中位列第<color=#ffcf6a>p{2}</color>名，奖励随信奉上，请查收。',
  },
  { id: 'mail_season', content: '赛季奖励' },
  {
    id: 'mail_season_text',
    content:
      'p{3}第p{1}赛季已落幕，您最终位列第<color=#ffcf6a>p{2}</color>名，奖励随信奉上。新赛季已开启，台上再会！',
  },
  {
    id: 'mail_season_tiers',
    content: '少侠，您在p{2}第p{1}赛季中尚有未领取的段位奖励，现随信奉上，请查收。',
  },
])
