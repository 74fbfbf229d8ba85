import rooms from 'virtual:features'
import { DataManager } from '../config/DataManager'
import { LAST_INITIAL_ROOM } from '../config/lastNeeded'
import { features } from '../core/features'
import { LoaderManager } from '../core/loading/LoaderManager'
import { faults } from '../engine/faults'

// Loads the code of the rooms: first those that a player needs on the map, the others when he is in the world.

/** Ms until a failed loading is tried again. */
const RETRY_DELAY = 5000

const firstRooms = rooms.slice(0, rooms.findIndex(([room]) => room === LAST_INITIAL_ROOM) + 1)
const laterRooms = rooms.slice(firstRooms.length)

/** Loads rooms in parallel, and adds their features in the order of the rooms. */
async function addFeatures(roomsToAdd: typeof rooms): Promise<void> {
  for (const { default: list } of await Promise.all(roomsToAdd.map(([, load]) => load())))
    features.add(...list)
}

/** Loads the rooms that a player needs on the map. Runs before the first connection. */
export async function loadRooms(): Promise<void> {
  if (!hasLoadedLater) features.expectMore()
  await addFeatures(firstRooms)
}

let hasLoadedLater = false
let laterLoading: Promise<void> | null = null

/** Loads the other rooms once. Features that wait for them are informed afterwards. */
export const loadLaterRooms = (): Promise<void> => (laterLoading ??= addLaterRooms())

async function addLaterRooms(): Promise<void> {
  // first, since the monsters on the map wait for them
  await new Promise<void>(LoaderManager.loadLaterModels)
  while (!hasLoadedLater)
    try {
      await new Promise<void>(DataManager.loadLater)
      await addFeatures(laterRooms)
      hasLoadedLater = true
    } catch (error) {
      faults.report(error)
      await new Promise(done => setTimeout(done, RETRY_DELAY))
    }
  features.noteAllLoaded()
}

/** Makes sure that a room is loaded, so that its windows can open. */
export const loadRoom = async (room: string): Promise<void> => {
  if (laterRooms.some(([name]) => name === room)) await loadLaterRooms()
}
