// How a room uses a room above it without importing it: it names what it needs, with a neutral answer for
// each call, and the room above fills the slot when the game starts.
//
//   core/needs.ts    export const world = need('world', { curMapId: () => '', enterMap(_id: string): void {} })
//   world/register.ts   fill(world, { curMapId: () => MapManager.getInstance().curMapId, ... })

type Calls = Record<string, (...args: never[]) => unknown>

const unfilled = new WeakMap<object, Set<string>>()

/** Where the one log line of an unfilled call goes. */
export const notes = { write: (line: string): void => console.info(line) }

export function need<T extends Calls>(room: string, neutral: T): T {
  const slot: Calls = {}
  const open = new Set(Object.keys(neutral))
  for (const [name, answer] of Object.entries(neutral)) {
    let told = false
    slot[name] = (...args) => {
      if (!told) notes.write(`${room} isn't there yet: ${name}`)
      told = true
      return answer(...args)
    }
  }
  unfilled.set(slot, open)
  return slot as T
}

/** Fills some or all calls of a slot. A call filled twice is a mistake of two rooms, so it is an error. */
export function fill<T extends Calls>(slot: T, calls: Partial<T>): void {
  const open = unfilled.get(slot)
  for (const name of Object.keys(calls)) {
    if (open && !open.delete(name)) throw new Error(`"${name}" is filled already`)
    Object.assign(slot, { [name]: calls[name] })
  }
}

/** The calls of a slot that nobody has filled yet. */
export function openCalls(slot: Calls): string[] {
  return [...(unfilled.get(slot) ?? [])]
}
