// Icons for the pictures of this feature (see `Pictures`).
import type { Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    gaiming: ['dice-fire', '#c77df5'],
  },
} satisfies Pictures
