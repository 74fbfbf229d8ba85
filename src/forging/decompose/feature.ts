// Decomposition (分解) turns items into their materials.
import { feature } from '../../core/feature'

declare module '../../core/events' {
  interface Events {
    DECOMPOSE_ITEMS: [pieces: number]
  }
}

export default feature({
  // decomposing is never urgent, so there is no red dot
  redDots: { decompose: { system: 'so_decompose', isDue: () => false } },
})
