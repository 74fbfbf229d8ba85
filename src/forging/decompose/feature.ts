// Decomposition (分解) turns items into their materials.
import { feature } from '../../core/feature'

declare module '../../core/events' {
  interface Events {
    /** Saving the settings has decomposed some pieces at once. */
    DECOMPOSE_ITEMS: [pieces: number]
  }
}

export default feature({
  // the red dot never shows, since decomposing is never urgent
  redDots: { decompose: { system: 'so_decompose', isDue: () => false } },
})
