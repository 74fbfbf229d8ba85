// The prices of a day's turns of the wheel in the gem tower (百层玉塔).
import { turns } from '../bosses/gemTower'
import { rows } from '../rows'

export default rows('BaoShiTaZhuanPanCfg', { key: ['count'] }, turns)
