import { JADE, type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  words: {
    ronglu: ['furnace', RED],
    recycle: ['recycle', JADE],
    // some of the game's names are spelt like this
    recyle: ['recycle', JADE],
  },
} satisfies Pictures
