import { loop } from '../loop'
import { Node } from '../Node'
import { PageSkin } from './PageSkin'
import { prefabs } from './prefabs'
import { stage } from './stage'

/** The root of all scenes. It has no name, so paths begin with the scene's "Canvas". */
let sceneRoot: Node | null = null
/** The "Canvas" of the current scene. */
let current: Node | null = null
/** The number of the latest call of `load`. */
let lastCall = 0

const pathOf = (name: string) => `scene/${name}`

/**
 * Loads and shows scenes. A scene is a prefab below "scene/" whose root is named "Canvas". Only one is shown at a time.
 */
export const scenes = {
  /** The root node of the current scene. */
  get canvas(): Node | null {
    return current
  },

  async preload(name: string): Promise<void> {
    await prefabs.load(pathOf(name))
  },

  /**
   * Replaces the current scene by another one. If this is called again before the scene is loaded, only the last call
   * counts; the others return null.
   */
  async load(name: string): Promise<Node | null> {
    const call = ++lastCall
    const prefab = await prefabs.load(pathOf(name))
    if (call !== lastCall) return null
    scenes.end()
    if (!stage.el) throw new Error('there is no stage')
    sceneRoot ??= Node.root('', new PageSkin(stage.el))
    current = prefab.make()
    sceneRoot.addChild(current)
    return current
  },

  end(): void {
    current?.destroy()
    current = null
    loop.sweep()
  },
}
