import { rows } from '../rows'

export default rows('MailCfg', [
  { id: 'mail_welfare', content: '首领福利' },
  {
    id: 'mail_welfare_text',
    content: '少侠，您击败<color=#ffcf6a>p{1}</color>时行囊已满，福利现随信送上，请查收。',
  },
])
