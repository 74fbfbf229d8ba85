// Icons for the pictures of this feature (see `Pictures`).
import { BLUE, GOLD, type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  names: {
    cangyuedao_img1: { icon: 'open-treasure-chest', color: GOLD },
    cangyuedao_img4: { icon: 'crossed-swords', color: BLUE },
    cangyuedao_img5: { icon: 'devil-mask', color: RED },
  },
  words: {
    cangyue: ['island', BLUE],
  },
} satisfies Pictures
