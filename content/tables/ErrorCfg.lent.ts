// The hint when borrowed clothes leave the wardrobe (衣橱).
import { MsgType } from '../../src/config/enums'
import { rows } from '../rows'

export default rows('ErrorCfg', [
  {
    id: 'e_dress_over',
    code: 505,
    value: '“p{0}”期满，已离开衣橱',
    pos: [MsgType.CENTER_BOTTOM],
    time: 6_000,
  },
])
