const named: Record<string, number> = {
  Backspace: 8,
  Tab: 9,
  Enter: 13,
  NumpadEnter: 13,
  ShiftLeft: 16,
  ShiftRight: 16,
  ControlLeft: 17,
  ControlRight: 17,
  AltLeft: 18,
  AltRight: 18,
  Escape: 27,
  Space: 32,
  ArrowLeft: 37,
  ArrowUp: 38,
  ArrowRight: 39,
  ArrowDown: 40,
  Delete: 46,
  Backquote: 192,
}

/** The number of a key as the quick bar and the listeners of `KEY_DOWN` know it; 0 for keys without one. */
export function keyCodeOf(key: string): number {
  const sign = /^(?:Key|Digit)([A-Z\d])$/.exec(key)?.[1]
  if (sign) return sign.charCodeAt(0)
  const digit = /^Numpad(\d)$/.exec(key)?.[1]
  return digit ? 96 + Number(digit) : (named[key] ?? 0)
}
