// Runs in the browser: the same 300 figures moved by the game's own tree and by a bare PixiJS loop, by turns.
import { strToU8, zipSync } from 'fflate'
import { Container, ImageSource, Rectangle, Sprite, Texture, WebGLRenderer } from 'pixi.js'
import { RemoveLoadUtils } from '../../src/core/RemoveLoadUtils'
import { MapCanvas } from '../../src/engine/canvas/MapCanvas'
import type { Frame, ModelFrames } from '../../src/engine/frames'
import { loop } from '../../src/engine/loop'
import { Node } from '../../src/engine/Node'
import { pageNode } from '../../src/engine/page/PageSkin'
import type { Sheet } from '../../src/engine/Skin'
import { BinManager } from '../../src/world/BinManager'
import { ActionType, ModelType } from '../../src/world/CritterConst'
import { DressComp } from '../../src/world/DressComp'
import { compare, type Scene } from './turns'

const FIGURES = 300
const LAYERS = 4
const FRAMES = 8
// small, so that a machine without a graphics card soon has them drawn; the script has the same to do
const [W, H] = [12, 16]

const sheets: Sheet[] = Array.from({ length: LAYERS * 3 }, (_, i) => {
  const image = document.createElement('canvas')
  image.width = W * FRAMES
  image.height = H
  const paint = image.getContext('2d')
  for (let f = 0; f < FRAMES && paint; f++) {
    paint.fillStyle = `hsl(${i * 30 + f * 3} 70% 60%)`
    paint.fillRect(f * W + 2 + (i % LAYERS), 1, 4, 12)
  }
  return { key: `sheet${i}`, width: image.width, height: H, image }
})
const frames: Frame[] = Array.from({ length: FRAMES }, (_, f) => ({
  x: f * W,
  y: 0,
  w: W,
  h: H,
  dx: -W / 2,
  dy: -H + 1,
}))
/** Model 1 to 12 for each sheet. */
RemoveLoadUtils.root = ''
const models = sheets.map((sheet, i): ModelFrames => {
  const address = (sheet.image as HTMLCanvasElement).toDataURL()
  return { id: `${i + 1}`, height: H, actions: { 0: { sheet: address, dirs: [frames] } } }
})
BinManager.getInstance().loadBinConfig(
  ModelType.Cloth,
  zipSync(Object.fromEntries(models.map(model => [model.id, strToU8(JSON.stringify(model))]))),
)

const sheetOf = (figure: number, layer: number) => sheets[layer + LAYERS * (figure % 3)] as Sheet

/** Where a figure stands at a frame: all walk in circles over the whole screen. */
const walk = (i: number, t: number) => ({
  x: 60 + ((i * 67) % 1200) + 40 * Math.cos(t / 40 + i),
  y: 90 + ((i * 131) % 620) + 30 * Math.sin(t / 40 + i),
})

/** A step of eight frames takes half a second. */
const stepOf = (i: number, t: number) => Math.floor((t + i) / 4) % FRAMES

async function ourScene(): Promise<Scene> {
  const el = document.createElement('div')
  el.style.cssText = 'position:absolute;width:1334px;height:750px'
  document.body.append(el)
  const map = await MapCanvas.create(pageNode(el, 'place', true))
  map.camera.node.setPosition(667, -375)
  const [critters, plates] = ['critters', 'plates'].map(name => map.root.addChild(new Node(name))) as [
    Node,
    Node,
  ]
  const figures = Array.from({ length: FIGURES }, (_, i) => {
    const node = critters.addChild(new Node(`figure${i}`))
    const body = node.addChild(new Node('body'))
    const layers = Array.from({ length: LAYERS }, (_, l) => {
      const layer = DressComp.create(body)
      layer.updateModel(1 + l + LAYERS * (i % 3), ModelType.Cloth, ActionType.Stand)
      return layer
    })
    const plate = plates.addChild(new Node('plate'))
    const [name, back, bar] = ['name', 'back', 'bar'].map(part => plate.addChild(new Node(part))) as [
      Node,
      Node,
      Node,
    ]
    name.y = 12
    name.skin?.showText(`道友${i}`, { size: 16, outline: '#000' })
    back.setSize(62, 7)
    back.skin?.showBox('#160a08')
    bar.setSize(60, 5)
    bar.skin?.showBox('#58c94a')
    return { node, layers, plate }
  })
  return {
    frame(t) {
      for (const [i, { node, layers, plate }] of figures.entries()) {
        const { x, y } = walk(i, t)
        node.setPosition(x, -y)
        node.zIndex = y
        plate.setPosition(x, 120 - y)
        plate.zIndex = y
        for (const layer of layers) layer.updateFrame(stepOf(i, t), 0)
      }
      if (t % 4 === 0) {
        critters.sortChildren()
        plates.sortChildren()
      }
      loop.step(1 / 60)
    },
  }
}

async function bareScene(): Promise<Scene> {
  const renderer = new WebGLRenderer()
  await renderer.init({ width: 1334, height: 750, skipExtensionImports: true })
  document.body.append(renderer.canvas)
  const textures = new Map(
    sheets.map(sheet => {
      const source = new ImageSource({ resource: sheet.image })
      return [sheet, frames.map(f => new Texture({ source, frame: new Rectangle(f.x, f.y, f.w, f.h) }))]
    }),
  )
  const stage = new Container()
  const critters = stage.addChild(new Container({ isRenderGroup: true }))
  const plates = stage.addChild(new Container({ isRenderGroup: true }))
  const names = document.createElement('canvas')
  names.width = names.height = 1024
  const paint = names.getContext('2d')
  const written = new ImageSource({ resource: names })
  const figures = Array.from({ length: FIGURES }, (_, i) => {
    const figure = critters.addChild(new Container())
    const layers = Array.from({ length: LAYERS }, () => figure.addChild(new Sprite()))
    for (const layer of layers) layer.anchor.set(0.5, 0.92)
    const plate = plates.addChild(new Container())
    const at = new Rectangle((i % 12) * 80, Math.floor(i / 12) * 24, 80, 24)
    if (paint) paint.fillStyle = '#fff'
    paint?.fillText(`道友${i}`, at.x, at.y + 16)
    plate.addChild(new Sprite(new Texture({ source: written, frame: at }))).anchor.set(0.5, 1)
    for (const [color, w, h] of [
      [0x160a08, 62, 7],
      [0x58c94a, 60, 5],
    ] as const) {
      const bar = plate.addChild(new Sprite(Texture.WHITE))
      bar.anchor.set(0.5)
      bar.setSize(w, h)
      bar.tint = color
    }
    return { figure, layers, plate }
  })
  return {
    frame(t) {
      for (const [i, { figure, layers, plate }] of figures.entries()) {
        const { x, y } = walk(i, t)
        figure.position.set(x, y)
        plate.position.set(x, y - 120)
        if (t % 4 === 0) figure.zIndex = plate.zIndex = y
        for (const [l, layer] of layers.entries())
          layer.texture = textures.get(sheetOf(i, l))?.[stepOf(i, t)] ?? Texture.EMPTY
      }
      renderer.render(stage)
    },
  }
}

Object.assign(globalThis, { result: await compare(await ourScene(), await bareScene()) })
