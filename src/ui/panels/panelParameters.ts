/** Parses parameters: "tab=2&sub=1" becomes { tab: '2', sub: '1' }. Returns undefined if the text contains none. */
export function panelParameters(text: unknown): Partial<Record<string, string>> | undefined {
  if (typeof text !== 'string' || !/[&=|]/.test(text)) return undefined
  return Object.fromEntries(
    text.split('&').map(piece => {
      const index = piece.indexOf('=')
      return index < 0 ? [piece] : [piece.slice(0, index), piece.slice(index + 1)]
    }),
  )
}
