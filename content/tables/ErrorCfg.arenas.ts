import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_contest_void', code: 5801, value: '服务器中断，p{0}本场作废，不计场次' },
  { id: 'e_contest_busy', code: 5802, value: '您现在无法参赛，请先离开当前地图' },
  { id: 'e_contest_closed', code: 5803, value: '竞技尚未开放' },
  { id: 'e_contest_count', code: 5804, value: '今日场次已用完，明日再来' },
  { id: 'e_contest_waits', code: 5805, value: '正在匹配中' },
  { id: 'e_contest_gone', code: 5806, value: '匹配已结束' },
  { id: 'e_contest_tier', code: 5807, value: '段位不足，无法购买' },
])
