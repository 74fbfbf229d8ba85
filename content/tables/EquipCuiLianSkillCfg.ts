// The skills that hat and shield and their like give from certain levels of tempering (淬炼) on.
import { ItemIndex } from '../../src/items/things/ItemConst'
import { slotsOf } from '../forging/slots'
import { rows } from '../rows'

/** The skills, the same for all slots: the level from which a slot has each, and the attribute that it gives. */
const skills = [
  { level: 5, name: '明目', icon: 'third-eye', attribute: 'mingZhongValue', value: 10, text: '命中+10' },
  { level: 10, name: '轻身', icon: 'dodging', attribute: 'shanBiValue', value: 8, text: '闪避+8' },
  { level: 15, name: '锐意', icon: 'pointy-sword', attribute: 'baoJiRate', value: 0.01, text: '暴击率+1%' },
  {
    level: 20,
    name: '洞察',
    icon: 'all-seeing-eye',
    attribute: 'mingZhongValue',
    value: 20,
    text: '命中+20',
  },
  { level: 25, name: '破势', icon: 'crossed-swords', attribute: 'baoJiRate', value: 0.02, text: '暴击率+2%' },
]

export default rows(
  'EquipCuiLianSkillCfg',
  slotsOf('so_cuilian').flatMap(slot =>
    skills.map(({ level, name, icon, attribute, value, text }, i) => ({
      id: `${ItemIndex.doulihudun}_${slot}_${i + 1}`,
      type: `${ItemIndex.doulihudun}_${slot}`,
      level,
      skillIcon: icon,
      skilldesc: `${name}（淬炼${level}级）<br/>${text}`,
      magic: [attribute],
      magicPars: [value],
    })),
  ),
)
