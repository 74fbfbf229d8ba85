export { QuickCell as default } from '../../QuickCell'
