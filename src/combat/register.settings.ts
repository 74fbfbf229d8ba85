import { fill } from '../engine/needs'
import { skillControl, skillManager } from '../ui/needs.settings'
import { SkillControl } from './SkillControl'
import { SkillManager } from './SkillManager'

fill(skillManager, {
  getSkill: SkillManager.getSkill,
  getSkillCfgByPrefix: SkillManager.getSkillCfgByPrefix,
})
fill(skillControl, {
  setPublicSkill: SkillControl.setPublicSkill,
  initAutoQueue: SkillControl.initAutoQueue,
})
