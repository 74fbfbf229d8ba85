import { turns } from '../gemTower'
import { rows } from '../rows'

export default rows('BaoShiTaZhuanPanCfg', { key: ['count'] }, turns)
