// The mail about the borrowed ring of speed (攻速戒指).
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { rows } from '../rows'
import { RING } from '../shop/speedRing'
import { link } from './MailCfg'

export default rows('MailCfg', [
  { id: 'mail_ring', content: '借君一戒' },
  {
    id: 'mail_ring_text',
    content:
      `少侠，城中匠人新铸了一枚<color=#ffcf6a>${RING}</color>，先借你戴p{1}日：出手更快，分文不取。` +
      `<br/><br/>戒指已经替你戴好，${link('打开角色看看', PANEL_ID.RolePanel)}。到期自会归还。`,
  },
])
