// Emulates a slow connection in the browser, and records what the page downloads over it.
import type { CDPSession } from 'playwright'

/** A connection. The throughputs are in bytes per second, the latency in ms. */
export interface Line {
  downloadThroughput: number
  uploadThroughput: number
  latency: number
}

export interface Loaded {
  url: string
  bytes: number
  /** When it was requested, in ms since 1970. */
  from: number
  /** When it was complete. */
  to: number
  isLoaded: boolean
}

export async function useLine(session: CDPSession, line: Line): Promise<void> {
  await session.send('Network.emulateNetworkConditions', { offline: false, ...line })
}

/** Records all downloads of a page over a connection. */
export async function recordDownloads(session: CDPSession, line: Line): Promise<ReadonlyMap<string, Loaded>> {
  const files = new Map<string, Loaded>()
  /** The ms between 1970 and the moment from which the browser counts its timestamps. */
  let start = 0
  await session.send('Network.enable')
  await useLine(session, line)
  session.on('Network.requestWillBeSent', ({ requestId, request: { url }, wallTime, timestamp }) => {
    start = (wallTime - timestamp) * 1000
    if (!url.startsWith('blob:'))
      files.set(requestId, { url, bytes: 0, from: wallTime * 1000, to: 0, isLoaded: false })
  })
  const end = (id: string, bytes: number, timestamp: number) =>
    Object.assign(files.get(id) ?? {}, { bytes, to: start + timestamp * 1000, isLoaded: true })
  session.on('Network.loadingFinished', ({ requestId, encodedDataLength, timestamp }) =>
    end(requestId, encodedDataLength, timestamp),
  )
  session.on('Network.loadingFailed', ({ requestId, timestamp }) => end(requestId, 0, timestamp))
  return files
}

/** The kinds of files by their addresses. The first match counts. */
const kinds: [name: string, address: RegExp][] = [
  ['code', /\.js$/],
  ['styles', /\.css$/],
  ['fonts', /\.woff2$/],
  ['design tables', /config\/\w*(tables|names)\./],
  ['how figures are made', /BundleData\/config\//],
  ['map', /\/map(data)?\//],
  ['people and monsters', /figures\/(cloth|crowd|alone)/],
  ['hair, weapons, wings', /figures\/(hat|weapon|wing|shield)\//],
  ['effects', /figures\//],
  ['sound', /\/sound\//],
  ['icons', /\/icons\//],
  ['pictures of the page', /\.(webp|png|jpg|svg)$/],
  ['others', /./],
]

/** The downloads by kind, largest first. */
export function tableOf(loaded: readonly Loaded[]): string {
  const rows = kinds.map(([name]) => ({ name, bytes: 0, requests: 0 }))
  for (const { url, bytes } of loaded) {
    const row = rows[kinds.findIndex(([, address]) => address.test(new URL(url).pathname))]
    if (!row) continue
    row.bytes += bytes
    row.requests++
  }
  const lines = rows
    .filter(row => row.requests)
    .sort((a, b) => b.bytes - a.bytes)
    .map(
      ({ name, bytes, requests }) =>
        `${(bytes / 1000).toFixed(0).padStart(7)} kB ${String(requests).padStart(4)} x  ${name}`,
    )
  return lines.join('\n')
}
