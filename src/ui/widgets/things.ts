import type { Look } from '../../engine/page/pictures'

/** Pictures of items. Each is a file of its own, so that a bag loads only those that it contains. */
const itemPictures = import.meta.glob<string>('/content/figures/item/*.webp', {
  eager: true,
  query: '?url',
  import: 'default',
})
/** Large pictures of items, for windows that show them as a main prize. */
const prizePictures = import.meta.glob<string>('/content/figures/prize/*.webp', {
  eager: true,
  query: '?url',
  import: 'default',
})

/**
 * The picture for an icon name of the design tables, such as "ring_7" for the ring of tier 7. Items without a picture
 * are shown by the icon of that name, or else by the character for "treasure", as "defaultitem" is.
 */
export function lookOfThing(name: string, { isLarge = false } = {}): Look {
  const image =
    (isLarge && prizePictures[`/content/figures/prize/${name}.webp`]) ||
    itemPictures[`/content/figures/item/${name}.webp`]
  if (image) return { image }
  const icon = name.replace(/_\w+$/, '')
  return /^(?!defaultitem)[a-z]+(-[a-z0-9]+)*$/.test(icon) ? { icon } : { text: '宝' }
}
