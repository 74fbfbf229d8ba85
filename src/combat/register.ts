import { EventType } from '../core/EventType'
import { EventUtils } from '../core/EventUtils'
import { GameAPI } from '../core/GameAPI'
import { selfControl as commands } from '../core/needs.commands'
import { selfControl, skillControl, skillManager } from '../core/needs.handlers'
import { skillControl as keys } from '../core/needs.keys'
import { clientInit, initManager } from '../core/needs.start'
import { fill } from '../engine/needs'
import { cooldowns } from '../ui/needs'
import { skillControl as mapSkills, selfControl as mapTargets } from '../world/needs'
import { skillControl as figures, skillKaoHuoEffect, skillMapPosEffect } from '../world/needs.entities'
import { selfControl as walks } from '../world/needs.panels'
import { AIManager } from './AIManager'
import { Autopilot } from './Autopilot'
import { CDManager } from './CDManager'
import { SelfControl } from './SelfControl'
import { SkillControl } from './SkillControl'
import { SkillKaoHuoEffect } from './SkillKaoHuoEffect'
import { SkillManager } from './SkillManager'
import { SkillMapPosEffect } from './SkillMapPosEffect'

// ---- the player's controller ----

const control = () => SelfControl.getInstance()

fill(selfControl, {
  init: () => {
    control().init()
    GameAPI.self?.node.addComponent(Autopilot)
  },
  clearTarget: () => control().clearTarget(),
  stopMoveAndFight: () => control().stopMoveAndFight(),
  stopAutoMove: () => control().stopAutoMove(),
  startAutoFight: () => control().startAutoFight(),
})
fill(commands, {
  startAutoMoveToMap: SelfControl.startAutoMoveToMap,
  stopAutoMove: () => control().stopAutoMove(),
  startAutoFight: () => control().startAutoFight(),
})
fill(mapTargets, {
  doCritterClick: critter => control().doCritterClick(critter),
  stopAutoFight: () => control().stopAutoFight(),
  mapChanged: () => control().mapChanged(),
})
fill(walks, { autoMovePos: () => control().autoMovePos })

// ---- skills ----

fill(skillManager, {
  initSkill: SkillManager.initSkill,
  dealSkillLvUp: SkillManager.dealSkillLvUp,
  onAddOrRemoveSkill: SkillManager.onAddOrRemoveSkill,
  updateSkillExp: SkillManager.updateSkillExp,
  updateSkillCd: SkillManager.updateSkillCd,
})
fill(skillControl, {
  useSkillRespose: SkillControl.useSkillRespose,
  breakSkillRespose: SkillControl.breakSkillRespose,
  playCollectAction: SkillControl.playCollectAction,
  playFanShangText: SkillControl.playFanShangText,
  playLoseBloodEff: SkillControl.playLoseBloodEff,
})
fill(keys, { manaulUseSkill: skill => void SkillControl.manaulUseSkill(skill) })
fill(mapSkills, {
  breakSkill: SkillControl.breakSkill,
  breakCollect: SkillControl.breakCollect,
  playSkillEffect: SkillControl.playSkillEffect,
  updatePublicSkillCd: SkillControl.updatePublicSkillCd,
})
fill(figures, {
  checkAutoSkill: SkillControl.checkAutoSkill,
  getPublicCdTime: SkillControl.getPublicCdTime,
})
fill(skillMapPosEffect, {
  playAtPixels: (...pars) => void SkillMapPosEffect.playAtPixels(...pars),
})
fill(skillKaoHuoEffect, { play: (...pars) => void SkillKaoHuoEffect.play(...pars) })
fill(cooldowns, { isEnd: CDManager.isEnd, getLeftTime: CDManager.getLeftTime })

// who has lost the skills that were lent falls back on others
EventUtils.instance.on(EventType.SKILL_CHANGE, () => {
  const isUseless = !SkillControl.autoUseQueue.some(id => SkillManager.getSkill(id))
  if (isUseless || !SkillManager.getLimitSkills().length) SkillControl.initAutoQueue()
  if (!SkillManager.getSkill(SkillControl.defaultSkillId)) SkillControl.setPublicSkill()
})

// ---- the start ----

fill(initManager, { SkillControl: SkillControl.init })
fill(clientInit, { AIManager: () => AIManager.getInstance().init() })
