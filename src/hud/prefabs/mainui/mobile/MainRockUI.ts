export { MainRock as default } from '../../../MainRock'
