// The heart of the spirits (器灵之心).
import { track } from '../track'

/** The heart's share of what the system gives. The spirits give the rest. */
export const PART = 0.5

export default track({
  system: 'so_qiling',
  steps: 20,
  part: PART,
  material: { id: '261138', name: '灵心露', icon: 'heart-drop', quality: 5 },
  use: '滋养器灵之心',
})
