import { rows } from '../rows'
import { LEVELS, lessons, STEPS } from '../social/guilds'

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
    lessons(attribute).map((lesson, lv) => ({
      id,
      lv,
      name,
      icon,
      maxLv: highest,
      // the first guild that lets its members go on from here
      needLv: Math.min(LEVELS, Math.floor(lv / STEPS) + 1),
      ...lesson,
    })),
  ),
)
