/** Taps with a finger on an element, at an x position of the page, `inMs` from now. */
export function tapAt(el: HTMLElement, clientX: number, inMs: number): void {
  const timeStamp = performance.now() + inMs
  for (const event of [
    new PointerEvent('pointerdown', { bubbles: true, isPrimary: true, clientX }),
    new PointerEvent('pointerup', { bubbles: true, isPrimary: true, clientX }),
    new MouseEvent('click', { bubbles: true, detail: 1, clientX }),
  ]) {
    Object.defineProperty(event, 'timeStamp', { value: timeStamp })
    el.dispatchEvent(event)
  }
}
