import { rows } from '../rows'

export default rows(
  'HuoBanLevelCfg',
  { key: ['lv'] },
  Array.from({ length: 10 }, (_, i) => ({ lv: i + 1, resId: 605101 })),
)
