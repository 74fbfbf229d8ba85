export { ResourceComp as default } from '../../ResourceComp'
