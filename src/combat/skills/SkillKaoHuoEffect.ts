import { SkillFlyEffect } from './SkillFlyEffect'

/** The flames between a figure and the camp fire. */
export class SkillKaoHuoEffect extends SkillFlyEffect {}
