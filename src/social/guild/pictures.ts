// Icons for the pictures of this feature (see `Pictures`).
import { type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  words: {
    family: ['tower-flag', RED],
    hanghui: ['tower-flag', RED],
  },
} satisfies Pictures
