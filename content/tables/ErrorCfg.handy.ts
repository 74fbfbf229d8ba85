// The result code for an item that can't be used against other players.
import { rows } from '../rows'

export default rows('ErrorCfg', [{ id: 'e_duel_item', code: 9141, value: '与玩家交手时不可使用' }])
