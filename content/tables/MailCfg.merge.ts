// The mail that announces a merge (合服).
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { rows } from '../rows'
import { link } from './MailCfg'

export default rows('MailCfg', [
  { id: 'mail_merged', content: '合服告示' },
  {
    id: 'mail_merged_text',
    content:
      '少侠，青石城开服已满p{1}日，从今日起算作合服：你的角色与行囊一切照旧，另有' +
      `${link('合服同庆等活动', PANEL_ID.ActivityPanel)}接连数日，莫要错过。`,
  },
])
