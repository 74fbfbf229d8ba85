// Finds the way between maps through gates.
import { DataManager } from '../../config/DataManager'
import type { MapTransferRow } from '../../world/tables'

/** Types of gates that work by stepping on them: out of an instance, to the next map, into an instance. */
const OPEN = [-1, 0, 5]

/** The first gate on the shortest way to a map, or undefined if there is no way. */
export function nextGate(from: string, to: string): MapTransferRow | undefined {
  const gates = (DataManager.getDatas('MapTransferCfg') ?? []).filter(({ type }) => OPEN.includes(type))
  /** The first gate of the way to each map. */
  const first = new Map<string, MapTransferRow | undefined>([[from, undefined]])
  for (const [map, begin] of first)
    for (const gate of gates) {
      if (gate.mapId !== map || first.has(gate.targetId)) continue
      if (gate.targetId === to) return begin ?? gate
      first.set(gate.targetId, begin ?? gate)
    }
  return undefined
}
