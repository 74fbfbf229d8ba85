import { rolls } from '../bosses/gemTower'
import { rows } from '../rows'

export default rows('BaoShiTaCfg', { key: ['count'] }, rolls)
