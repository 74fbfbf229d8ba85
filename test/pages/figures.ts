// A page for checking figures by eye: it shows every model of a layer from all sides. Start Vite and open
//   /test/pages/figures.html?layer=cloth&action=1&from=0&rows=5&wing=4101
// `action` is an `ActionType`, `from` the number of models to skip, and `rows` how many fit on the page. `wing`, `hat`,
// `weapon` and `shield` are models that people wear. With `window` the figures are drawn as in windows of the game, not
// on the map's canvas. The built content must be under /res/, or at the address in `res`.
import { RemoveLoadUtils } from '../../src/core/loading/RemoveLoadUtils'
import { assets } from '../../src/engine/assets'
import { Component } from '../../src/engine/Component'
import { MapCanvas } from '../../src/engine/canvas/MapCanvas'
import { loop } from '../../src/engine/loop'
import { Node } from '../../src/engine/Node'
import { fontsReady } from '../../src/engine/page/fonts'
import { pageNode } from '../../src/engine/page/PageSkin'
import { stage } from '../../src/engine/page/stage'
import { startPage } from '../../src/engine/page/start'
import { BinManager } from '../../src/world/figures/BinManager'
import { ActionType, ModelType } from '../../src/world/figures/CritterConst'
import { DressComp } from '../../src/world/figures/DressComp'
import { EffectComp } from '../../src/world/figures/EffectComp'

const query = new URLSearchParams(location.search)
const number = (name: string, fallback: number) => Number(query.get(name) ?? fallback)
const layer = query.get('layer') ?? 'cloth'
const action = number('action', ActionType.WALK)
const rows = number('rows', 5)

const layers = {
  cloth: ModelType.Cloth,
  weapon: ModelType.Weapon,
  wing: ModelType.Wing,
  effect: ModelType.Effect,
  hat: ModelType.Hat,
  shield: ModelType.Shield,
} as const
type Look = [layer: ModelType, id: number][]

/**
 * The models to show with clothes: characters also get hair and the weapon of their job. The clothes of men have ids
 * from 2400 on, those of women from 2500 on, and the third digit is the job.
 */
function lookOf(id: number): Look {
  const series = Math.floor(id / 100)
  const isMan = series === 24
  if (!isMan && series !== 25) return [[ModelType.Cloth, id]]
  // 0 for the body without clothes, which gets no weapon either
  const job = Math.floor((id % 100) / 10)
  const look: Look = [
    [ModelType.Cloth, id],
    [ModelType.Hat, number('hat', isMan ? 2200 : 2300)],
    [ModelType.Weapon, number('weapon', job ? 3001 + job * 100 : 0)],
    [ModelType.Wing, number('wing', 0)],
    [ModelType.Shield, number('shield', 0)],
  ]
  return look.filter(([, worn]) => worn > 0)
}

const FRAMES_PER_SECOND = 10

/** A figure that repeats an action in one direction. */
class Walker extends Component {
  dir = 0
  #passed = 0
  readonly #dress = new Map<ModelType, DressComp>()

  wear(look: Look): void {
    for (const [type, id] of look) {
      const dress = DressComp.create(this.node)
      dress.updateModel(id, type, action)
      this.#dress.set(type, dress)
    }
    // which layer covers which depends on the action and the direction
    const order = BinManager.getInstance().getFrameZOrder()
    for (let slot = 0; slot < ModelType.Max; slot++) {
      const dress = this.#dress.get(order?.getValue(action, this.dir, slot) ?? slot)
      if (dress) dress.node.zIndex = slot
    }
    this.node.sortChildren()
  }

  override update(dt: number): void {
    this.#passed += dt
    const frame = Math.floor(this.#passed * FRAMES_PER_SECOND)
    for (const dress of this.#dress.values()) dress.updateFrame(frame, this.dir)
  }
}

/** An effect that is repeated. */
class Playing extends Component {
  readonly effect = EffectComp.create(this.node)
  override update(dt: number): void {
    this.effect.onFrame(dt)
  }
}

RemoveLoadUtils.root = query.get('res') ?? '/res/'
const el = document.querySelector<HTMLElement>('#stage')
if (!el) throw new Error('the page has no stage')
startPage(el)
await fontsReady()
const bundle = await assets.bundle(`${RemoveLoadUtils.root}BundleData`)
const names: Record<string, string[]> = {}
for (const [name, kind] of Object.entries(layers)) {
  // the file "later.." has all actions of the models, the other one only what players see first; effects have one file
  const later = `config/later${name}`
  const bytes = await bundle.bytes(bundle.has(later) ? later : `config/${name}`)
  BinManager.getInstance().loadBinConfig(kind, bytes)
  names[name] = Object.keys(JSON.parse(new TextDecoder().decode(bytes)))
}
BinManager.getInstance().loadActionOrder(await bundle.bytes('config/frameindex'))

const page = pageNode(el, 'stage', { isRoot: true })
let root = page
if (query.has('window')) {
  // moves the origin to the top-left corner, as on the map
  root = page.addChild(new Node('window'))
  root.setPosition(-stage.width / 2, stage.height / 2)
} else {
  const map = await MapCanvas.create(page)
  map.camera.node.setPosition(stage.width / 2, -stage.height / 2)
  root = map.root
}
const ground = root.addChild(new Node('ground'))
const figures = root.addChild(new Node('figures'))
const labels = root.addChild(new Node('labels'))
const grass = ground.addChild(new Node('grass'))
grass.setSize(stage.width, stage.height)
grass.setPosition(stage.width / 2, -stage.height / 2)
grass.skin?.showBox(query.get('ground') ?? '#6f8f5c')

/** Width of the column with the ids. */
const LABEL_WIDTH = 90
/** The horizontal position of the ids. */
const LABEL_X = 50
/** The height of the feet in a row, from 0 at the top to 1. */
const FEET = 0.86
const height = stage.height / rows
const ids = (names[layer] ?? []).slice(number('from', 0))
// one for each direction of a figure; effects have no directions, so each column shows another one
const columns = 8
for (let row = 0; row < rows; row++) {
  for (let column = 0; column < columns; column++) {
    const isEffect = layer === 'effect'
    const id = ids[isEffect ? row * columns + column : row]
    if (!id) continue
    const node = figures.addChild(new Node(id))
    const x = LABEL_WIDTH + (column + 0.5) * ((stage.width - LABEL_WIDTH) / columns)
    const y = -(row + FEET) * height
    node.setPosition(x, y)
    if (isEffect) node.addComponent(Playing).effect.play(id)
    else {
      const walker = node.addComponent(Walker)
      walker.dir = column
      const kind = layers[layer as keyof typeof layers]
      walker.wear(kind === ModelType.Cloth ? lookOf(Number(id)) : [[kind, Number(id)]])
    }
    // one label for all directions of a figure
    if (column && !isEffect) continue
    const label = labels.addChild(new Node('label'))
    label.setPosition(isEffect ? x : LABEL_X, y)
    label.skin?.showText(id, { size: 18, color: '#fff2c8', outline: '#1a1208', outlineWidth: 3 })
  }
}
loop.run()
