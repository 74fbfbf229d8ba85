import { fill } from '../engine/needs'
import { buffManager, cdManager, skillManager } from '../items/needs'
import { BuffManager } from './BuffManager'
import { CDManager } from './CDManager'
import { SkillManager } from './SkillManager'

fill(cdManager, { setCd: CDManager.setCd })
fill(buffManager, { getJingyandanBeishu: BuffManager.getJingyandanBeishu })
fill(skillManager, { getSkill: SkillManager.getSkill, getSkillCfgByJob: SkillManager.getSkillCfgByJob })
