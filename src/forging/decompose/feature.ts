// Things are taken apart for what is in them.
import { feature } from '../../core/feature'

declare module '../../core/events' {
  interface Events {
    DECOMPOSE_ITEMS: [pieces: number]
  }
}

export default feature({
  // nobody is urged to
  redDots: { decompose: { system: 'so_decompose', isDue: () => false } },
})
