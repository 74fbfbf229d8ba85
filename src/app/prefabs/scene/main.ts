export { Main as default } from '../../Main'
