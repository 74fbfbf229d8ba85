import { DragBase, DragGroup } from '../../../ui/dragging/DragBase'
import { type ListedSkill, SkillManager } from '../SkillManager'

/** The icon of a skill, which can be dragged to a key with the mouse. */
export default class SkillCell extends DragBase {
  static override readonly className: string = 'SkillCell'

  override dragGroup = DragGroup.Skill
  override dataSource: ListedSkill | null = null
  readonly icon = this.sprite('icon')

  init(skill: ListedSkill, isDragAble = false): void {
    this.dataSource = skill
    this.dragSpriteFrame = SkillManager.getSkillIcon(skill.model.id)
    void this.icon.load(SkillManager.getSkillIcon(skill.model.id, 'big'))
    this.icon.gray = skill.lv < 0
    this.isDragAble = isDragAble
    this.mark('draggable', this.isDragAble)
  }
}
