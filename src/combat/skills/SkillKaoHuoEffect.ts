import { SkillFlyEffect } from './SkillFlyEffect'

/** The flames that fly between a figure and the camp fire. */
export class SkillKaoHuoEffect extends SkillFlyEffect {}
