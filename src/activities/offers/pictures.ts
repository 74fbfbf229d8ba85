// Icons for the pictures of this feature (see `Pictures`).
import { type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  words: {
    tehui: ['price-tag', RED],
  },
} satisfies Pictures
