export { NumberStepComp as default } from '../../NumberStepComp'
