// The mail with the prize of the bonfire in the desert (大漠篝火).
import { rows } from '../rows'

const gold = (text: string) => `<color=#ffcf6a>${text}</color>`

export default rows('MailCfg', [
  {
    id: 'mail_bonfire',
    content: `少侠，${gold('大漠篝火')}已经燃尽。您添火${gold('p{1}')}把，位列第${gold('p{2}')}，薄礼随信奉上，请查收。`,
  },
])
