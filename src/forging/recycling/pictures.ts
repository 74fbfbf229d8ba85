import { JADE, type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  words: {
    ronglu: ['furnace', RED],
    recycle: ['recycle', JADE],
    recyle: ['recycle', JADE],
  },
} satisfies Pictures
