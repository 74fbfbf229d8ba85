const here = new Set(['localhost', '127.0.0.1', '[::1]'])

/** Whether an address may be opened, or loaded from: https, and plain http from this very machine. */
export function isSafeWebAddress(address: string): boolean {
  if (!URL.canParse(address)) return false
  const { protocol, hostname } = new URL(address)
  return protocol === 'https:' || (protocol === 'http:' && here.has(hostname))
}
