// The player's skills: levels, casts and cooldowns.
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { feature, withMessage } from '../../core/feature'
import { fill } from '../../engine/needs'
import { cdManager } from '../../needs/cdManager'
import { skillControl } from '../../needs/skillControl'
import { skillKaoHuoEffect } from '../../needs/skillKaoHuoEffect'
import { skillManager } from '../../needs/skillManager'
import { skillMapPosEffect } from '../../needs/skillMapPosEffect'
import { CDManager } from './CDManager'
import { SkillControl } from './SkillControl'
import { SkillKaoHuoEffect } from './SkillKaoHuoEffect'
import { SkillManager } from './SkillManager'
import { SkillMapPosEffect } from './SkillMapPosEffect'

export default feature({
  fills: [
    fill(skillManager, SkillManager),
    fill(skillControl, SkillControl),
    fill(cdManager, CDManager),
    fill(skillMapPosEffect, {
      playAtPixels: (...pars) => void SkillMapPosEffect.playAtPixels(...pars),
    }),
    fill(skillKaoHuoEffect, { play: (...pars) => void SkillKaoHuoEffect.play(...pars) }),
  ],

  prepared: ({ skillList }) => SkillManager.initSkill(skillList),
  loggedIn: SkillControl.init,

  messages: {
    [ProtoId.S_601]: SkillControl.useSkillRespose,
    // a cast, or collecting, was interrupted
    [ProtoId.S_602]: ({ id }) => SkillControl.breakSkillRespose(id),
    [ProtoId.S_470]: ({ id }) => SkillControl.breakSkillRespose(id),
    [ProtoId.S_620]: SkillControl.playFanShangText,
    [ProtoId.S_621]: SkillControl.playLoseBloodEff,
    [ProtoId.S_607]: SkillManager.dealSkillLvUp,
    [ProtoId.S_608]: SkillManager.onAddOrRemoveSkill,
  },
  // these messages count whatever their result is
  results: {
    [ProtoId.S_615]: withMessage(SkillManager.updateSkillExp),
    [ProtoId.S_617]: withMessage(SkillManager.updateSkillCd),
  },
  events: {
    // a player whose borrowed skills have been taken back uses his own again
    [EventType.SKILL_CHANGE]() {
      const hasNoAttack = !SkillControl.autoUseQueue.some(id => SkillManager.getSkill(id))
      if (hasNoAttack || !SkillManager.getLimitSkills().length) SkillControl.initAutoQueue()
      if (!SkillManager.getSkill(SkillControl.defaultSkillId)) SkillControl.setPublicSkill()
    },
  },
})
