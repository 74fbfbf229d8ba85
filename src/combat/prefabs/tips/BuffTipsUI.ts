export { BuffTips as default } from '../../BuffTips'
