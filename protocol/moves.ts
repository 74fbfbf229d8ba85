// Movement records, the bodies of frames of the kind MOVEMENT from the server. They are little-endian; texts end with a
// 0 byte.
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

/** One step of a figure (S_465), or the movement of a player or his partner (S_451). `id` is the figure's. */
export const stepRecord = (id: string, dir: number, x: number, y: number, mode: MoveMode): Uint8Array =>
  record([
    ['text', id],
    ['byte', dir],
    ['short', x],
    ['short', y],
    ['byte', mode],
  ])

/** The path of a monster (S_451): its position, then the corners of the path. Without points it stops. */
export const pathRecord = (
  id: string,
  points: readonly { x: number; y: number }[],
  { runs = false } = {},
): Uint8Array =>
  record([
    ['text', id],
    ['byte', runs ? 1 : 0],
    ['byte', points.length],
    ...points.flatMap(({ x, y }): Part[] => [
      ['short', x],
      ['short', y],
    ]),
  ])

/** Corrects the position of a figure (S_452). */
export const placeRecord = (id: string, dir: number, x: number, y: number): Uint8Array =>
  record([
    ['text', id],
    ['byte', dir],
    ['short', x],
    ['short', y],
  ])
