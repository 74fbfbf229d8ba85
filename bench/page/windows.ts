// Runs in the browser: opens windows, laid out and all, again and again, and takes the middle of the times.
import { loop } from '../../src/engine/loop'
import { prefabs } from '../../src/engine/page/prefabs'
import { scenes } from '../../src/engine/page/scenes'
import { startPage } from '../../src/engine/page/start'
import { Row, View } from '../../src/engine/page/View'

class Entry extends Row<number> {
  readonly name = this.label('name')
  readonly text = this.label('text')
  readonly button = this.button('button')
  show(number: number): void {
    this.name.text = `第${number}位`
    this.text.text = '云游四海'
  }
}
class Entries extends View {
  readonly rows = this.list('rows', Entry)
}

const LIST = `<section class="win"><div class="panel list scroll fill" data-node="rows"><template><div class="card row">
<b data-node="name"></b><p class="fill" data-node="text"></p><button class="btn small" data-node="button">查看</button>
</div></template></div></section>`

async function opening(path: string, fill: (view: View | null) => void): Promise<number> {
  const prefab = await prefabs.load(path)
  const times: number[] = []
  for (let i = 0; i < 40; i++) {
    const start = performance.now()
    const node = prefab.make()
    scenes.canvas?.addChild(node)
    fill(node.getComponent(View))
    loop.step(0)
    document.body.getBoundingClientRect()
    times.push(performance.now() - start)
    node.destroy()
    loop.step(0)
  }
  return times.sort((a, b) => a - b)[20] ?? 0
}

const stage = document.createElement('div')
stage.id = 'stage'
document.body.append(stage)
startPage(stage)
prefabs.define('scene/bench', '<main data-node="Canvas"></main>')
prefabs.define('bench/List', LIST, Entries)
await scenes.load('bench')
const listOf = (count: number) =>
  opening('bench/List', view => {
    if (view instanceof Entries) view.rows.data = Array.from({ length: count }, (_, i) => i + 1)
  })
await listOf(20)
const result = {
  short: await listOf(20),
  long: await listOf(500),
  window: await opening('test/WidgetBookUI', () => {}),
}
Object.assign(globalThis, { result })
