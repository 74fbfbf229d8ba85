// The prices of a day's rolls of the dice in the gem tower (百层玉塔).
import { rolls } from '../bosses/gemTower'
import { rows } from '../rows'

export default rows('BaoShiTaCfg', { key: ['count'] }, rolls)
