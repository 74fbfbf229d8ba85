// The bodies of the movement frames that the server sends: one record each, little-endian, texts end with 0.
import type { MoveMode } from './frames'

type Part = ['text', string] | ['byte' | 'short', number]

function record(parts: Part[]): Uint8Array {
  const bytes: number[] = []
  for (const [kind, value] of parts) {
    if (kind === 'text') bytes.push(...new TextEncoder().encode(value), 0)
    else if (kind === 'byte') bytes.push(value & 255)
    else bytes.push(value & 255, (value >> 8) & 255)
  }
  return Uint8Array.from(bytes)
}

/** One step of a figure (S_465), and the move of a player or partner (S_451). */
export const stepRecord = (who: string, dir: number, x: number, y: number, mode: MoveMode): Uint8Array =>
  record([
    ['text', who],
    ['byte', dir],
    ['short', x],
    ['short', y],
    ['byte', mode],
  ])

/** The way of a monster (S_451): where it stands, then the corners of its path. Without points it stops. */
export const pathRecord = (
  who: string,
  points: readonly { x: number; y: number }[],
  { runs = false } = {},
): Uint8Array =>
  record([
    ['text', who],
    ['byte', runs ? 1 : 0],
    ['byte', points.length],
    ...points.flatMap(({ x, y }): Part[] => [
      ['short', x],
      ['short', y],
    ]),
  ])

/** Puts a figure on the cell where the server has it (S_452). */
export const placeRecord = (who: string, dir: number, x: number, y: number): Uint8Array =>
  record([
    ['text', who],
    ['byte', dir],
    ['short', x],
    ['short', y],
  ])
