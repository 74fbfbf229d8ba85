// Icons for the pictures of this feature (see `Pictures`).
import { type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  words: {
    zhuzai: ['crowned-skull', RED],
  },
} satisfies Pictures
