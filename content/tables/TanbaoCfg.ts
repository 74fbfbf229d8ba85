import { materialOf } from '../materials'
import { rows } from '../rows'

/** In the first week one needs lessons and room, later what everything grows on. */
const week = 7

export default rows('TanbaoCfg', { references: { items: 'ItemCfg' } }, [
  {
    id: '1',
    startTime: 1,
    endTime: week,
    items: [
      ['290701', 1],
      ['290601', 1],
      ['20021', 1],
      ['250203', 2],
      ['290801', 1],
      [materialOf('so_qianghua'), 3],
    ],
  },
  {
    id: '2',
    startTime: week + 1,
    items: [
      ['290701', 2],
      ['290601', 1],
      ['20021', 1],
      [materialOf('so_qianghua'), 4],
      [materialOf('so_chibang'), 2],
      [materialOf('so_chongwu'), 2],
      ['100000', 1],
    ],
  },
])
