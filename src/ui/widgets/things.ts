import type { Look } from '../../engine/page/pictures'

/** Things are drawn one by one, so that a bag loads what lies in it and nothing else. */
const small = import.meta.glob<string>('/content/figures/item/*.webp', {
  eager: true,
  query: '?url',
  import: 'default',
})
/** Those that some windows show as the prize that one comes for. */
const large = import.meta.glob<string>('/content/figures/prize/*.webp', {
  eager: true,
  query: '?url',
  import: 'default',
})

/**
 * What the design tables name as a thing's icon: "ring_7" is the ring of the seventh tier. Those without a picture are
 * icons.
 */
export function lookOfThing(name: string, { isLarge = false } = {}): Look {
  const image =
    (isLarge && large[`/content/figures/prize/${name}.webp`]) || small[`/content/figures/item/${name}.webp`]
  if (image) return { image }
  const icon = name.replace(/_\w+$/, '')
  return /^(?!defaultitem)[a-z]+(-[a-z0-9]+)*$/.test(icon) ? { icon } : { text: '宝' }
}
