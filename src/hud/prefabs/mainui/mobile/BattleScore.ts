export { BattleScore as default } from '../../../BattleScore'
