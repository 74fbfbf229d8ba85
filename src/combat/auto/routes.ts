// Finds the way between maps through gates.
import { DataManager } from '../../config/DataManager'
import type { MapTransferRow } from '../../world/tables'

/** Types of gates that work by stepping on them: out of an instance, to the next map, into an instance. */
const OPEN = [-1, 0, 5]

/** The first gate on the shortest way to a map, or undefined if there is no way. */
export function nextGate(from: string, to: string): MapTransferRow | undefined {
  const gates = (DataManager.getDatas('MapTransferCfg') ?? []).filter(({ type }) => OPEN.includes(type))
  /** For each map that can be reached, the gate by which the way there begins. */
  const firstGates = new Map<string, MapTransferRow | undefined>([[from, undefined]])
  // the loop also visits the maps that it adds, so those that are reached through fewer gates come first
  for (const [map, firstGate] of firstGates)
    for (const gate of gates) {
      if (gate.mapId !== map || firstGates.has(gate.targetId)) continue
      if (gate.targetId === to) return firstGate ?? gate
      firstGates.set(gate.targetId, firstGate ?? gate)
    }
  return undefined
}
