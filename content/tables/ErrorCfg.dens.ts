// The hint when a player's time on the mountain of the holy beasts (圣兽山) is over.
import { rows } from '../rows'

export default rows('ErrorCfg', [{ id: 'e_beasts_over', code: 9031, value: '令符灵光已尽，圣兽山将你送回' }])
