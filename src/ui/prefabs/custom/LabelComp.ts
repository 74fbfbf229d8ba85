export { LabelComp as default } from '../../LabelComp'
