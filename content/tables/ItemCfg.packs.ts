// The scrolls that teach the two super skills (超级神技).
import { SKILL_DAODAOQIEGE, SKILL_HUTISHENDUN } from '../../src/config/constants'
import { EVERY_JOB } from '../../src/config/enums'
import { CUTS, SHIELD } from '../activities/plans/skillPacks'
import { rows } from '../rows'
import { item } from './ItemCfg'

const scroll = (id: string, name: string, [skill = 0]: readonly number[]) =>
  item(id, `《${name}》`, 'secret-book', {
    quality: 6,
    stack: 1,
    canUse: 1,
    needJob: EVERY_JOB,
    useAttr: ['M_LearnSkill'],
    useAttrPars: [skill],
    desc: `研读后习得绝技“${name}”。`,
  })

export default rows('ItemCfg', { key: ['itemId'] }, [
  scroll(CUTS, '刀刀切割', SKILL_DAODAOQIEGE),
  scroll(SHIELD, '护体神盾', SKILL_HUTISHENDUN),
])
