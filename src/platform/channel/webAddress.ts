/** The names of this machine. */
const localHosts = new Set(['localhost', '127.0.0.1', '[::1]'])

/** Whether the client may open an address or load files from it: https, or http on this machine. */
export function isSafeWebAddress(address: string): boolean {
  if (!URL.canParse(address)) return false
  const { protocol, hostname } = new URL(address)
  return protocol === 'https:' || (protocol === 'http:' && localHosts.has(hostname))
}
