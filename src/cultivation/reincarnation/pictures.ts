// Icons for the pictures of this feature (see `Pictures`).
import { BLUE, JADE, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    xiulian: ['meditation', JADE],
    neigong: ['meditation', BLUE],
    zhuansheng: ['yin-yang', JADE],
  },
} satisfies Pictures
