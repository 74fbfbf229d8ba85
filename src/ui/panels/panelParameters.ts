/**
 * Parses the parameters of a command link: "tab=2&sub=1" becomes { tab: '2', sub: '1' }. Returns undefined for a text
 * without "&", "=" and "|", which is a single parameter as it is. "|" separates nothing: "a|b" becomes a single name.
 */
export function panelParameters(text: unknown): Partial<Record<string, string>> | undefined {
  if (typeof text !== 'string' || !/[&=|]/.test(text)) return undefined
  return Object.fromEntries(
    text.split('&').map(piece => {
      const index = piece.indexOf('=')
      return index < 0 ? [piece] : [piece.slice(0, index), piece.slice(index + 1)]
    }),
  )
}
