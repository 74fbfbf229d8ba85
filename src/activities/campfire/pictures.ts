// Icons for the pictures of this feature (see `Pictures`).
import type { Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    gouhuo: ['campfire', '#f0a050'],
  },
} satisfies Pictures
