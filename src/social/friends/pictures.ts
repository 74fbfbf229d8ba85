// Icons for the pictures of this feature (see `Pictures`).
import { JADE, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    friend: ['three-friends', JADE],
    haoyou: ['three-friends', JADE],
    shejiao: ['three-friends', JADE],
  },
} satisfies Pictures
