/**
 * An element's rectangle in the browser's pixels. Safari and old versions of Chrome don't include the CSS `zoom` of the
 * ancestors in `getBoundingClientRect`, so it is multiplied here.
 */
export function boxOf(el: Element): DOMRect {
  const box = el.getBoundingClientRect()
  // browsers that include the zoom also have this property
  if (el.currentCSSZoom) return box
  let zoom = 1
  for (let e: Element | null = el; e; e = e.parentElement) zoom *= Number(getComputedStyle(e).zoom) || 1
  return new DOMRect(box.x * zoom, box.y * zoom, box.width * zoom, box.height * zoom)
}
