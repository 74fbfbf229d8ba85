export { MenuBtn as default } from '../../MenuBtn'
