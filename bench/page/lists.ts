// Runs in the browser: measures the opening of a list, including layout. The result is the median of many openings.
import { loop } from '../../src/engine/loop'
import type { Node } from '../../src/engine/Node'
import { prefabs } from '../../src/engine/page/prefabs'
import { scenes } from '../../src/engine/page/scenes'
import { startPage } from '../../src/engine/page/start'
import { Row, View } from '../../src/engine/page/View'
import type { Work } from './run'
import { runInTask } from './turns'

class Entry extends Row<number> {
  readonly name = this.label('name')
  readonly text = this.label('text')
  readonly look = this.button('look')
  show(number: number): void {
    this.name.text = `第${number}位`
    this.text.text = '云游四海'
  }
}
class Entries extends View {
  readonly rows = this.list('rows', Entry)
}

const LIST = `<section class="win"><div class="panel list scroll fill" data-node="rows"><template><div class="card row">
<b data-node="name"></b><p class="fill" data-node="text"></p><button class="btn small" data-node="look">查看</button>
</div></template></div></section>`

/** Reads the page's processor time. `run.ts` puts it on the page. */
declare const work: () => Promise<Work>

/** How often a list is opened. */
const OPENINGS = 31

/** The median time to open a list with that many entries, in ms. */
async function timeToOpen(count: number): Promise<number> {
  const prefab = await prefabs.load('bench/List')
  const times: number[] = []
  for (let i = 0; i < OPENINGS; i++) {
    let node: Node | undefined
    const from = await work()
    await runInTask(() => {
      node = prefab.make()
      scenes.canvas?.addChild(node)
      const view = node.getComponent(Entries)
      if (view) view.rows.data = Array.from({ length: count }, (_, row) => row + 1)
      loop.step(0)
      document.body.getBoundingClientRect()
    })
    times.push((await work()).all - from.all)
    node?.destroy()
    loop.step(0)
  }
  return times.sort((a, b) => a - b)[OPENINGS >> 1] ?? 0
}

const stage = document.createElement('div')
stage.id = 'stage'
document.body.append(stage)
startPage(stage)
prefabs.define('scene/bench', '<main data-node="Canvas"></main>')
prefabs.define('bench/List', LIST, Entries)
await scenes.load('bench')
// the first openings don't count, since the code isn't optimised yet
await timeToOpen(20)
Object.assign(globalThis, { result: { short: await timeToOpen(20), long: await timeToOpen(500) } })
