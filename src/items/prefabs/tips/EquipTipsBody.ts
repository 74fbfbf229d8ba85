export { EquipTipsBody2 as default } from '../../EquipTipsBody2'
