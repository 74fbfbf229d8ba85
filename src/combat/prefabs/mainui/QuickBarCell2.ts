export { QuickBarCell2 as default } from '../../QuickBarCell2'
