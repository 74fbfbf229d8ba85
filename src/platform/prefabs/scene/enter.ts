export { EnterSence as default } from '../../EnterSence'
