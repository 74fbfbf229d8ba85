import { JADE, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    chat: ['chat-bubble', JADE],
  },
} satisfies Pictures
