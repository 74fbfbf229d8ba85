export { PageNumComp as default } from '../../PageNumComp'
