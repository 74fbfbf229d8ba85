export { RoleModelComp as default } from '../../RoleModelComp'
