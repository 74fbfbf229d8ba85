// Result codes and hints of the wars between guilds and servers (霸业大厅).
import { MsgType } from '../../src/config/enums'
import { rows } from '../rows'

/** The position of hints about a player's result. They stay while he waits to be taken home. */
export const outcome = { pos: [MsgType.CENTER_BOTTOM], time: 10_000 }

export default rows('ErrorCfg', [
  { id: 'e_war_office', code: 5821, value: '此职位已有人担任' },
  { id: 'e_war_member', code: 5822, value: '只能任命本行会的成员' },
  { id: 'e_war_general', code: 5832, value: '沙城霸主任命您为镇城将军！', pos: [MsgType.CENTER_BOTTOM] },
  { id: 'e_war_lord', code: 5823, value: '只有沙城霸主才能任命' },
  { id: 'e_war_closing', code: 5824, value: '宫门即将关闭，倒下者将无法再入内城！' },
  { id: 'e_war_worship', code: 5825, value: '您已膜拜过神像' },
  { id: 'e_war_blessed', code: 5826, value: '战神赐福：获得p{0}荣誉', pos: [MsgType.CENTER_BOTTOM] },
  { id: 'e_war_changed', code: 5828, value: '您已离开参战的行会，本场无法再次入场' },
  { id: 'e_war_title', code: 5827, value: '此称号尚无人持有' },
  { id: 'e_war_late', code: 5829, value: '参战不足p{0}分钟，本场没有奖励', ...outcome },
  { id: 'e_war_idle', code: 5831, value: '争霸落幕，您未能击败任何妖物，本场没有奖励', ...outcome },
  {
    id: 'e_war_floor',
    code: 5830,
    value: '盛宴落幕，您止步第p{0}层，共得荣誉p{1}。登上第p{2}层，另有封赏！',
    ...outcome,
  },
])
