// Result codes of learning and improving skills (技能).
import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_skill_highest', code: 135, value: '此技能已经满级' },
  { id: 'e_skill_early', code: 136, value: '多加练习即可升级，还不需要技能书' },
  { id: 'e_skill_practice', code: 137, value: '熟练度不足，多用此技能再来研读' },
  { id: 'e_skill_unlearned', code: 141, value: '先学会治疗术，才能研读此书' },
  { id: 'e_skill_order', code: 142, value: '须按次序研读，先读完前面各册' },
])
