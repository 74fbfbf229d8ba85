// The mails about the gifts of streamers (主播福利).
import { rows } from '../rows'

export default rows('MailCfg', [
  { id: 'mail_live', content: '主播福利' },
  {
    id: 'mail_live_text',
    content: '少侠，主播在直播中为您送出了<color=#ffcf6a>p{1}</color>，驿站已替您收好，现随信送上，请查收。',
  },
  {
    id: 'mail_live_luck',
    content:
      '少侠，主播在直播中为您送出了<color=#ffcf6a>p{1}</color>：自您上线起p{2}分钟内，怪物掉落几率提高一成。',
  },
])
