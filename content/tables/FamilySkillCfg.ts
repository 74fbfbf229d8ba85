// The guild skills that make members stronger (行会技能).
import { rows } from '../rows'
import { LEVELS, STEPS, skillSteps } from '../social/guilds'

const skills = [
  { id: '1', name: '淬体诀', icon: 'muscle-up', attribute: 'hp' },
  { id: '2', name: '破军诀', icon: 'sword-brandish', attribute: 'attack' },
  { id: '3', name: '铁壁诀', icon: 'shield-reflect', attribute: 'armour' },
  { id: '4', name: '凝神诀', icon: 'lotus-flower', attribute: 'spellArmour' },
] as const

const highest = LEVELS * STEPS

export default rows(
  'FamilySkillCfg',
  { key: ['id', 'lv'] },
  skills.flatMap(({ id, name, icon, attribute }) =>
    skillSteps(attribute).map((columns, lv) => ({
      id,
      lv,
      name,
      icon,
      maxLv: highest,
      // the guild level that a member needs for the next step
      needLv: Math.min(LEVELS, Math.floor(lv / STEPS) + 1),
      ...columns,
    })),
  ),
)
