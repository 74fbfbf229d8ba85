/** Key numbers of keys that aren't letters or digits. */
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

/** The number of the digit 0 on the number pad. The other digits follow. */
const NUMPAD_0 = 96

/** The number by which the quick bar and listeners of `KEY_DOWN` know a key; 0 for other keys. */
export function keyCodeOf(key: string): number {
  const character = /^(?:Key|Digit)([A-Z\d])$/.exec(key)?.[1]
  if (character) return character.charCodeAt(0)
  const digit = /^Numpad(\d)$/.exec(key)?.[1]
  return digit ? NUMPAD_0 + Number(digit) : (named[key] ?? 0)
}
