// Icons for the pictures of this feature (see `Pictures`).
import type { Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    yuanshen: ['lotus', '#f08ab0'],
  },
} satisfies Pictures
