// The result code when a player needs the next land of gods and demons (神魔大陆) for his divine soul (神魂).
import { rows } from '../rows'

export default rows('ErrorCfg', [{ id: 'e_soul_land', code: 693, value: '神魂已满，请先前往第p{0}大陆' }])
