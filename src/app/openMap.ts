import { MapCanvas } from '../engine/canvas/MapCanvas'
import { loop } from '../engine/loop'
import { scenes } from '../engine/page/scenes'
import { MapScene } from '../world/map/MapScene'

/** Prepares the graphics card for the map. */
export const wakeMap = MapCanvas.startEarly

/** Puts the map's canvas into the main scene, behind its windows. */
export async function openMap(): Promise<void> {
  const place = scenes.canvas?.find('map')
  if (!place) return
  const { root } = await MapCanvas.create(place)
  root.addComponent(MapScene)
  // waits for the next frame, in which the components start
  await new Promise<void>(done => {
    const end = loop.onAfterDraw(() => {
      end()
      done()
    })
  })
}
