export { RoleSence as default } from '../../RoleSence'
