export { GameBeforPop as default } from '../../GameBeforPop'
