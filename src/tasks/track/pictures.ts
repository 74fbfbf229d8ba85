import { GOLD, GREY, JADE, type Pictures } from '../../ui/widgets/catalogue'

export default {
  names: {
    track_img2: { icon: 'plain-arrow', color: GOLD },
    track_img3: { icon: 'plain-arrow', color: GREY },
  },
  words: {
    task: ['scroll-quill', '#e0a868'],
    track: ['compass', JADE],
  },
} satisfies Pictures
