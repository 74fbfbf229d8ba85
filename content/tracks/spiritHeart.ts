import { track } from '../track'

/** Its part of what the system gives; the rest is the spirits'. */
export const PART = 0.5

export default track({
  system: 'so_qiling',
  steps: 20,
  part: PART,
  material: { id: '261138', name: '灵心露', icon: 'heart-drop', quality: 5 },
  use: '滋养器灵之心',
})
