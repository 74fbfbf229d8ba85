// Skills that are sold in packs give their owners attributes, too.
import { findRow } from '../../content/tables'
import { SKILL_DAODAOQIEGE, SKILL_HUTISHENDUN } from '../../src/config/constants'
import { magicsOfRow } from '../base/growth/climb'
import { feature } from '../feature'

/** The end of the skills' row ids: they are sold at level 3. */
const LEVEL_SUFFIX = '003'

export default feature({
  *magics({ role: { skills = {}, job } }) {
    for (const ids of [SKILL_DAODAOQIEGE, SKILL_HUTISHENDUN]) {
      const id = ids[job] ?? 0
      const skill = skills[id] ? findRow('SkillCfg', `${id}${LEVEL_SUFFIX}`) : undefined
      yield* magicsOfRow({ magic: skill?.magicAttr, magicPars: skill?.magicAttrPars })
    }
  },
})
