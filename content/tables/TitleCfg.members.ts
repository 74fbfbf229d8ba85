import { luckyStar } from '../../src/shop/vip/rights'
import { magics } from '../progression'
import { rows } from '../rows'

const [magic, magicPars] = magics({ hp: 600, attack: 60, armour: 25 })

export default rows('TitleCfg', [
  { id: luckyStar, name: '幸运星', magic, magicPars, desc: '集齐星耀、钻石与王者特权，福星高照。' },
])
