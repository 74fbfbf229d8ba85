/** "tab=2&sub=1" as { tab: '2', sub: '1' }; whatever has no such signs holds no parameters. */
export function panelParameters(text: unknown): Partial<Record<string, string>> | undefined {
  if (typeof text !== 'string' || !/[&=|]/.test(text)) return undefined
  return Object.fromEntries(
    text.split('&').map(piece => {
      const at = piece.indexOf('=')
      return at < 0 ? [piece] : [piece.slice(0, at), piece.slice(at + 1)]
    }),
  )
}
