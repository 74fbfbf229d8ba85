// Icons for the pictures of this feature (see `Pictures`).
import { GOLD, type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  names: {
    baye_jx_rank0: { icon: 'laurels-trophy', color: GOLD },
    baye_jx_rank1: { icon: 'laurels-trophy', color: '#cfdbe0' },
    baye_jx_rank2: { icon: 'laurels-trophy', color: '#d08a52' },
  },
  words: {
    gongsha: ['castle-ruins', RED],
    shachengjuezhan: ['castle', RED],
  },
} satisfies Pictures
