// Icons for the pictures of this feature (see `Pictures`).
import { type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  words: {
    zhanling: ['flying-flag', RED],
    zhanling_hf: ['star-flag', RED],
  },
} satisfies Pictures
