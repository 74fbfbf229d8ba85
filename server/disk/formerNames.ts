// What some lists called their fields before the messages said what they carry. They are read by their names of today, and
// written so with the next save.
const magic = { intValue: 'type', strValue: 'attribute', strValue2: 'amount' }
const setting = { intValue: 'choice', strValue: 'key' }
/** By the name of the list: a former name of a field, and the one of today. */
const lists: Record<string, Record<string, string>> = {
  // of a piece of gear, wherever it lies, and of what it was cast to
  randomMagics: magic,
  magics: magic,
  quickBar: { intValue: 'type', intValue2: 'index', strValue: 'id' },
  // what the player has chosen for the automatic hunt, and for picking up
  items: setting,
  huishous: setting,
  itemList: { intValue: 'isOn', strValue2: 'id' },
  // what a hunt in absence has brought
  shouyi: { intValue: 'count', strValue: 'id' },
}
const HAS_SOME = /"(?:int|str)Value2?":/

/** Reads a text of the store. `part` is the name of what it holds. */
export function parseKept(text: string, part = ''): unknown {
  if (!HAS_SOME.test(text)) return JSON.parse(text)
  return JSON.parse(text, (name, value) => {
    const names = lists[name || part]
    return names && Array.isArray(value) ? value.map(entry => withNames(entry, names)) : value
  })
}

const withNames = (entry: object, names: Record<string, string>): object =>
  Object.fromEntries(Object.entries(entry).map(([name, value]) => [names[name] ?? name, value]))
