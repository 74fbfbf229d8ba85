import { EventUtils } from '../../core/EventUtils'
import { faults } from '../../engine/faults'
import { loop } from '../../engine/loop'
import type { Node } from '../../engine/Node'
import { prefabs } from '../../engine/page/prefabs'
import { scenes } from '../../engine/page/scenes'
import { stage } from '../../engine/page/stage'
import { startPage } from '../../engine/page/start'
import { Touch } from '../../engine/touch'
import { Tween } from '../../engine/tween'

/**
 * Starts a scene with the layers of the main screen, for tests in a browser. Errors of hooks and handlers fail the
 * test.
 */
export async function startScene(): Promise<Node> {
  faults.report = error => {
    throw error
  }
  if (!stage.el) {
    const el = document.createElement('div')
    el.id = 'stage'
    document.body.append(el)
    startPage(el)
  }
  prefabs.define('scene/test', '<main data-node="Canvas"><i data-prefab="ui/UIManager"></i></main>')
  const canvas = await scenes.load('test')
  if (!canvas) throw new Error('another scene was requested meanwhile')
  return canvas
}

/** Adds a node made from HTML to the window layer. */
export async function show(html: string): Promise<Node> {
  prefabs.define('test/Part', html)
  const node = (await prefabs.load('test/Part')).make()
  scenes.canvas?.find('UILayer/MiddleLayer')?.addChild(node)
  return node
}

/** Counts what grows if a window leaves something behind. */
export const leftovers = () => ({
  elements: stage.el?.querySelectorAll('*').length,
  listeners: EventUtils.instance.size,
  components: loop.size,
  tweens: Tween.count,
})

/** Taps on a node as with a finger or mouse, wherever it is. */
export function tap(node: Node | null | undefined): void {
  if (!node) throw new Error('there is no node to tap')
  const touch = new Touch(1, node, 10, 10)
  touch.send('touch-start')
  touch.send('touch-end')
  node.emit('click', touch)
}
