// Icons for the pictures of this feature (see `Pictures`).
import type { Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    lieming: ['star-swirl', '#c77df5'],
  },
} satisfies Pictures
