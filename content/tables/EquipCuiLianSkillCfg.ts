import { slotsOf } from '../forging/slots'
import { rows } from '../rows'

const HAT_AND_SHIELD = 12

/** What each slot learns on its way, the same for all: its level, and what it adds. */
const skills = [
  { level: 5, name: '明目', icon: 'third-eye', attribute: 'mingZhongValue', value: 10, told: '命中+10' },
  { level: 10, name: '轻身', icon: 'dodging', attribute: 'shanBiValue', value: 8, told: '闪避+8' },
  { level: 15, name: '锐意', icon: 'pointy-sword', attribute: 'baoJiRate', value: 0.01, told: '暴击率+1%' },
  {
    level: 20,
    name: '洞察',
    icon: 'all-seeing-eye',
    attribute: 'mingZhongValue',
    value: 20,
    told: '命中+20',
  },
  { level: 25, name: '破势', icon: 'crossed-swords', attribute: 'baoJiRate', value: 0.02, told: '暴击率+2%' },
]

export default rows(
  'EquipCuiLianSkillCfg',
  slotsOf('so_cuilian').flatMap(slot =>
    skills.map(({ level, name, icon, attribute, value, told }, i) => ({
      id: `${HAT_AND_SHIELD}_${slot}_${i + 1}`,
      type: `${HAT_AND_SHIELD}_${slot}`,
      level,
      skillIcon: icon,
      skilldesc: `${name}（淬炼${level}级）<br/>${told}`,
      magic: [attribute],
      magicPars: [value],
    })),
  ),
)
