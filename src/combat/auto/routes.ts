// Ways over several maps, from gate to gate.
import { DataManager } from '../../config/DataManager'
import type { MapTransferRow } from '../../world/tables'

/** Kinds of gates that one goes through by stepping on them: out of an instance, on to the next map, into one. */
const OPEN = [-1, 0, 5]

/** The first gate of the shortest way; nothing when no way leads there. */
export function nextGate(from: string, to: string): MapTransferRow | undefined {
  const gates = (DataManager.getDatas('MapTransferCfg') ?? []).filter(({ type }) => OPEN.includes(type))
  /** By map: the gate through which the way there begins. */
  const first = new Map<string, MapTransferRow | undefined>([[from, undefined]])
  for (const [map, begin] of first)
    for (const gate of gates) {
      if (gate.mapId !== map || first.has(gate.targetId)) continue
      if (gate.targetId === to) return begin ?? gate
      first.set(gate.targetId, begin ?? gate)
    }
  return undefined
}
