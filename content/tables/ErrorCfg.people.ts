import { rows } from '../rows'

// Friends, teams and mails.
export default rows('ErrorCfg', [
  { id: 'e_friend_is', code: 441, value: '你们已经是好友了' },
  { id: 'e_friend_new', code: 442, value: 'p{0}成为了您的好友' },
  { id: 'e_team_mine', code: 443, value: '您已有队伍' },
  { id: 'e_team_young', code: 444, value: '对方尚未开启组队' },
  { id: 'e_team_asked', code: 445, value: '申请已发送，等待队长同意' },
  { id: 'e_team_invited', code: 446, value: '已邀请p{0}组队' },
  { id: 'e_team_joined', code: 447, value: 'p{0}加入了队伍' },
  { id: 'e_team_left', code: 448, value: 'p{0}离开了队伍' },
  { id: 'e_team_out', code: 449, value: '您已离开队伍' },
  { id: 'e_team_leads', code: 450, value: 'p{0}成为了队长' },
  { id: 'e_team_no', code: 451, value: 'p{0}暂时不想组队' },
  { id: 'e_mail_gone', code: 452, value: '邮件不存在' },
])
