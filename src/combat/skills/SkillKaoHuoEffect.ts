import { SkillFlyEffect } from './SkillFlyEffect'

/** The flames between somebody and the camp fire. */
export class SkillKaoHuoEffect extends SkillFlyEffect {}
