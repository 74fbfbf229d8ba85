import { loop } from '../loop'
import { Node } from '../Node'
import { PageSkin } from './PageSkin'
import { prefabs } from './prefabs'
import { stage } from './stage'

/** Above every scene; it has no name, so paths start with the scene's "Canvas". */
let top: Node | null = null
let current: Node | null = null
let asked = 0

const pathOf = (name: string) => `scene/${name}`

/** A scene is a prefab under "scene/" whose root is named "Canvas". The stage shows one at a time. */
export const scenes = {
  /** The "Canvas" of the scene on the stage. */
  get canvas(): Node | null {
    return current
  },

  async preload(name: string): Promise<void> {
    await prefabs.load(pathOf(name))
  },

  /**
   * Ends the scene on the stage and starts another one. Of several calls the last one wins: the others give
   * nothing.
   */
  async load(name: string): Promise<Node | null> {
    const number = ++asked
    const prefab = await prefabs.load(pathOf(name))
    if (number !== asked) return null
    scenes.end()
    if (!stage.el) throw new Error('there is no stage')
    top ??= Node.root('', new PageSkin(stage.el))
    current = prefab.make()
    top.addChild(current)
    return current
  },

  end(): void {
    current?.destroy()
    current = null
    loop.sweep()
  },
}
