// Runs in the browser: compares 300 running players with the same sprites in a plain PixiJS loop.
import { Container, ImageSource, Rectangle, Sprite, Texture, WebGLRenderer } from 'pixi.js'
import { ATT } from '../../src/config/ATT'
import { features } from '../../src/core/features'
import { RemoveLoadUtils } from '../../src/core/loading/RemoveLoadUtils'
import { PoolManager } from '../../src/core/PoolManager'
import { MapCanvas } from '../../src/engine/canvas/MapCanvas'
import type { Frame, ModelFrames } from '../../src/engine/frames'
import { loop } from '../../src/engine/loop'
import { Node } from '../../src/engine/Node'
import { notes } from '../../src/engine/needs'
import { pageNode } from '../../src/engine/page/PageSkin'
import { stage } from '../../src/engine/page/stage'
import { BinManager } from '../../src/world/figures/BinManager'
import type { Critter } from '../../src/world/figures/Critter'
import { ActionType, CritterType, DIR, ModelType } from '../../src/world/figures/CritterConst'
import { dataOf } from '../../src/world/figures/CritterData'
import { CritterManager } from '../../src/world/figures/CritterManager'
import { CritterUtils } from '../../src/world/figures/CritterUtils'
import figureFeature from '../../src/world/figures/feature'
import { packModels } from '../../src/world/figures/models'
import plates from '../../src/world/plates/feature'
import { compare, type Scene } from './turns'

features.add(figureFeature, plates)

const PLAYERS = 300
/** The number of pictures of a running figure. */
const FRAMES = 8
/** The hit points as a player's plate shows them. */
const HP = '1200/1500'
// small pictures on a small canvas, since drawing without a graphics card is slow; the scripts do the same work
const W = 12
const H = 16
stage.scale = 0.3
/** Seconds of a frame. */
const FRAME = 1 / 60
/** Ms after which a player's next step is sent. The steps take longer, so it arrives before the current one ends. */
const STEP_INTERVAL = 400
/** Any id of a model: all figures wear the same one in each layer. */
const MODEL = 2200

const sheet = document.createElement('canvas')
sheet.width = W * FRAMES
sheet.height = H
const paint = sheet.getContext('2d')
for (let f = 0; f < FRAMES && paint; f++) {
  paint.fillStyle = `hsl(${f * 40} 70% 60%)`
  paint.fillRect(f * W + 3, 1, 4, 12)
}
const frames: Frame[] = Array.from({ length: FRAMES }, (_, f) => ({
  x: f * W,
  y: 0,
  w: W,
  h: H,
  dx: -W / 2,
  dy: 1 - H,
}))

// registers a model with the same pictures for each layer; their address is complete, so nothing is put in front of it
RemoveLoadUtils.root = ''
const layers = [ModelType.Cloth, ModelType.Weapon, ModelType.Wing, ModelType.Hat]
const address = sheet.toDataURL()
for (const layer of layers) {
  const action = { sheet: address, dirs: Array(8).fill(frames) }
  const actions = { [ActionType.Stand]: action, [ActionType.WALK]: action, [ActionType.RUN]: action }
  const model: ModelFrames = { id: String(MODEL), height: H, actions }
  BinManager.getInstance().loadBinConfig(layer, packModels([model]))
}

/** The cell of a player: they stand in rows of 20. */
const placeOf = (i: number) => ({ x: 2 + (i % 20), y: 2 + Math.floor(i / 20) })
/** The directions in which the players run: around a square. */
const sides = [DIR.DIR_RIGHT, DIR.DIR_DOWN, DIR.DIR_LEFT, DIR.DIR_UP]

/** The players as the game moves and draws them. */
async function ourScene(): Promise<Scene> {
  const el = document.createElement('div')
  el.style.cssText = 'position:absolute;width:1334px;height:750px'
  document.body.append(el)
  // no log lines about the parts of the game that this page doesn't load
  notes.write = () => {}
  await new Promise<void>(done => PoolManager.getInstance().initPool(done))
  const map = await MapCanvas.create(pageNode(el, 'place', { isRoot: true }))
  // the middle of the screen
  map.camera.node.setPosition(667, -375)
  const all = CritterManager.instance
  all.attach(map.root.addChild(new Node('critters')), map.root.addChild(new Node('plates')))
  const players = Array.from({ length: PLAYERS }, (_, i) => {
    const { x, y } = placeOf(i)
    const worn = layers.map(layer => [ATT.net_cloth + layer, MODEL] as const)
    const data = dataOf({
      [ATT.net_type]: CritterType.PLAYER,
      [ATT.net_chrId]: `${i}`,
      [ATT.net_name]: `道友${i}`,
      [ATT.net_x]: x,
      [ATT.net_y]: y,
      [ATT.net_hp]: 1200,
      [ATT.net_maxhp]: 1500,
      // no clothes from the wardrobe, so that the figure's own hair is visible
      [ATT.net_fashion_cloth]: 0,
      ...Object.fromEntries(worn),
    })
    return { critter: all.addCritter<Critter>(`${i}`, data), nextSide: i }
  })
  return {
    frame() {
      for (const player of players) {
        const { critter } = player
        if (critter.mActionList.length || critter.mRenderStartTime < STEP_INTERVAL) continue
        const dir = sides[player.nextSide++ % sides.length] as DIR
        const from = { x: critter.logicX, y: critter.logicY }
        // a run covers two cells
        const to = CritterUtils.getOffsetPosByDir(from, dir, 2)
        critter.notifyRun(dir, to.x, to.y)
      }
      all.onFrame(FRAME)
      loop.step(FRAME)
    },
  }
}

/** Sprites of the same number and size, moved and drawn by nothing but PixiJS. */
async function bareScene(): Promise<Scene> {
  const renderer = new WebGLRenderer()
  await renderer.init({ width: 1334, height: 750, resolution: stage.scale, skipExtensionImports: true })
  document.body.append(renderer.canvas)
  const source = new ImageSource({ resource: sheet })
  const textures = frames.map(f => new Texture({ source, frame: new Rectangle(f.x, f.y, f.w, f.h) }))
  const world = new Container()
  const figureGroup = world.addChild(new Container({ isRenderGroup: true }))
  const plateGroup = world.addChild(new Container({ isRenderGroup: true }))
  const players = Array.from({ length: PLAYERS }, () => ({
    figure: figureGroup.addChild(new Container()),
    plate: plateGroup.addChild(new Container()),
    worn: [] as Sprite[],
  }))
  // The sprites are created layer by layer. In a real game those of one figure aren't next to each other in memory
  // either, because the pictures are loaded at different times. Otherwise moving them would take half the time.

  // the shadows, below all layers
  for (const { figure } of players) figure.addChild(new Sprite(textures[0]))
  for (const _ of layers)
    for (const { figure, worn } of players) worn.push(figure.addChild(new Sprite(textures[0])))
  // the sprites of a plate: the name, both parts of the bar, and one for each character of the hit points
  for (let i = 0; i < 3 + HP.length; i++)
    for (const { plate } of players) plate.addChild(new Sprite(textures[0])).x = i * 8
  return {
    frame(t) {
      for (const [i, { figure, worn, plate }] of players.entries()) {
        const place = placeOf(i)
        // moves in a circle around its place; a cell has 50 x 34 pixels
        const x = place.x * 50 + 60 * Math.cos(t / 20 + i)
        const y = place.y * 34 + 60 * Math.sin(t / 20 + i)
        figure.position.set(x, y)
        plate.position.set(x, y - 20)
        // the game, too, sorts its figures by depth only every four frames
        if (t % 4 === 0) figure.zIndex = plate.zIndex = y
        const texture = textures[Math.floor((t + i) / 4) % FRAMES] ?? Texture.EMPTY
        for (const layer of worn) layer.texture = texture
      }
      renderer.render(world)
    },
  }
}

// `run.ts` reads the result
Object.assign(globalThis, {
  result: await compare({ ours: await ourScene(), bare: await bareScene() }, { areAlike: true }),
})
