export { RelivePanel as default } from '../../RelivePanel'
