import { rows } from '../rows'

export default rows('ErrorCfg', [{ id: 'e_soul_land', code: 693, value: '神魂已满，请先前往第p{0}大陆' }])
