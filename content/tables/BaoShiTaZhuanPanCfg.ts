import { turns } from '../bosses/gemTower'
import { rows } from '../rows'

export default rows('BaoShiTaZhuanPanCfg', { key: ['count'] }, turns)
