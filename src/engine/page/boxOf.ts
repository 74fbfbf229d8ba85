/**
 * Where an element is drawn, in the browser's pixels. Safari and older versions of Chrome tell it in the measure of the
 * `zoom` around it.
 */
export function boxOf(el: Element): DOMRect {
  const box = el.getBoundingClientRect()
  // only those that tell it in the page's measure know this
  if (el.currentCSSZoom) return box
  let zoom = 1
  for (let e: Element | null = el; e; e = e.parentElement) zoom *= Number(getComputedStyle(e).zoom) || 1
  return new DOMRect(box.x * zoom, box.y * zoom, box.width * zoom, box.height * zoom)
}
