export { SkillEditItem as default } from '../../SkillEditItem'
