// The two super skills (超级神技), which scrolls teach.
import { SKILL_DAODAOQIEGE, SKILL_HUTISHENDUN } from '../../src/config/constants'
import { firstLevels, passive } from '../combat/skills'
import { rows } from '../rows'

/** The only level of these skills, which the window that sells the scrolls also names ("lv3"). */
const LEVEL = 3

// each job has skill ids of its own
export default rows(
  'SkillCfg',
  { key: ['realId'] },
  firstLevels([
    ...SKILL_DAODAOQIEGE.map(id => ({
      id,
      effectsOfSkill: 10070,
      name: '刀刀切割',
      desc: '每次攻击切割目标最大生命的0.5%，至多为攻击的10%，护甲无法抵挡。',
      ...passive,
      flays: 0.5,
      magicAttr: ['attackRate', 'baoJiRate'],
      magicAttrPars: ['0.02', '0.01'],
    })),
    ...SKILL_HUTISHENDUN.map(id => ({
      id,
      effectsOfSkill: 10080,
      name: '护体神盾',
      desc: '被攻击时有10%概率形成护体神盾，格挡3次伤害。',
      ...passive,
      shields: 10,
      magicAttr: ['hpRate', 'shanBiValue'],
      magicAttrPars: ['0.03', '2'],
    })),
  ]).map(skill => {
    // the ids end with the number of the job, counted from 1
    const job = (skill.id % 10) - 1
    return {
      ...skill,
      lv: LEVEL,
      maxLv: LEVEL,
      realId: `${skill.id}00${LEVEL}`,
      vocation: job,
      // the thousands of the id are the same for all jobs, so a player who changes his job gets the skill of the new one
      proIndex: [job, Math.floor(skill.id / 1000)] as [number, number],
    }
  }),
)
