// Icons for the pictures of this feature (see `Pictures`).
import { BLUE, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    tongtianta: ['pagoda', BLUE],
  },
} satisfies Pictures
