import { WebGLRenderer } from 'pixi.js'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { assets, type Picture } from '../assets'
import { Drawn } from '../Drawn'
import { loop } from '../loop'
import { Node } from '../Node'
import { fontsReady } from '../page/fonts'
import { pageNode } from '../page/PageSkin'
import { stage } from '../page/stage'
import '../page/theme.css'
import type { Sheet } from '../Skin'
import { isSolid } from '../solid'
import { DigitSprites, makeDigitFont } from './digits'
import { ink } from './ink'
import { MapCanvas } from './MapCanvas'

let place: Node
let map: MapCanvas
let layer: Node
beforeEach(async () => {
  const el = document.createElement('div')
  Object.assign(el.style, { position: 'absolute', width: '1334px', height: '750px', background: '#000' })
  document.body.append(el)
  place = pageNode(el, 'place', { isRoot: true })
  map = await MapCanvas.create(place)
  // the camera begins at map point (0, 0), so that is the middle of the screen
  layer = map.root.addChild(new Node('layer'))
})
afterEach(() => {
  place.destroy()
  loop.sweep()
  document.body.replaceChildren()
})

/** A sheet of vertical stripes, 10 pixels wide each. */
function stripes(...colors: string[]): Sheet {
  const image = document.createElement('canvas')
  image.width = colors.length * 10
  image.height = 10
  const paint = image.getContext('2d')
  for (const [i, color] of colors.entries()) {
    if (!paint) break
    paint.fillStyle = color
    paint.fillRect(i * 10, 0, 10, 10)
  }
  return { key: colors.join(), width: image.width, height: 10, image }
}

/**
 * Draws a frame, and returns the colours at points relative to the middle of the screen (y up), as "r,g,b" from 0 to
 * 16.
 */
function colorsAt(...points: [number, number][]): string[] {
  loop.step(0)
  const copy = document.createElement('canvas')
  const canvas = document.querySelector('canvas')
  if (!canvas) return []
  copy.width = canvas.width
  copy.height = canvas.height
  const paint = copy.getContext('2d', { willReadFrequently: true })
  paint?.drawImage(canvas, 0, 0)
  const ratio = canvas.width / stage.width
  return points.map(([x, y]) => {
    const at = [(stage.width / 2 + x) * ratio, (stage.height / 2 - y) * ratio] as const
    const data = paint?.getImageData(Math.floor(at[0]), Math.floor(at[1]), 1, 1).data ?? []
    return [...data.slice(0, 3)].map(v => Math.round(v / 16)).join()
  })
}
// what `colorsAt` returns; 8 is half of a colour's light
const [RED, GREEN, BLUE, BLACK] = ['16,0,0', '0,16,0', '0,0,16', '0,0,0']

/** Adds a node, which shows the whole sheet, centred on its position. */
const add = (parent: Node, x: number, y: number, sheet: Sheet | null = null): Node => {
  const node = parent.addChild(new Node())
  node.setPosition(x, y)
  if (sheet) node.skin?.showFrame(sheet)
  return node
}

test('draws frames at their position, mirrored if requested', () => {
  const sheet = stripes('#f00', '#0f0', '#00f')
  const frame = { x: 0, y: 0, w: 20, h: 10, dx: 0, dy: -10 }
  const node = add(layer, 100, 50)
  node.skin?.showFrame(sheet, frame)
  expect(colorsAt([105, 55], [115, 55], [125, 55], [105, 45])).toEqual([RED, GREEN, BLACK, BLACK])
  node.skin?.showFrame(sheet, { ...frame, flip: true })
  expect(colorsAt([105, 55], [115, 55])).toEqual([GREEN, RED])
  node.skin?.showFrame(null)
  expect(colorsAt([105, 55])).toEqual([BLACK])
})

test("applies a parent's position, scale, angle, opacity and visibility to its children", () => {
  const parent = add(layer, 100, 0, stripes('#0f0'))
  add(parent, 20, 0, stripes('#f00'))
  expect(colorsAt([100, 0], [120, 0])).toEqual([GREEN, RED])
  parent.angle = 90
  expect(colorsAt([100, 20], [120, 0])).toEqual([RED, BLACK])
  parent.scale = 2
  expect(colorsAt([100, 40])).toEqual([RED])
  parent.opacity = 127
  expect(colorsAt([100, 40])).toEqual(['8,0,0'])
  parent.active = false
  expect(colorsAt([100, 40])).toEqual([BLACK])
})

test('fades a figure as one picture, wherever the camera is', () => {
  map.camera.node.setPosition(3000, -2000)
  const figure = add(layer, 3100, -2050)
  const body = add(figure, 0, 0)
  body.scale = 2
  // like a real figure: centred above its feet
  const frame = { x: 0, y: 0, w: 10, h: 10, dx: -5, dy: -10 }
  for (const color of ['#f00', '#00f']) add(body, 0, 0).skin?.showFrame(stripes(color), frame)
  figure.opacity = 127
  // the red layer shines through the blue one in front of it
  expect(colorsAt([95, -35])).toEqual(['4,0,8'])
  figure.fadesWhole = true
  figure.setPosition(3110, -2050)
  // now only the blue layer is seen; the figure covers 20 x 20 units above its feet at (110, -50)
  expect(colorsAt([102, -32], [118, -48], [110, -52])).toEqual(['0,0,8', '0,0,8', BLACK])
  body.children[1]?.skin?.showFrame(stripes('#0f0'), frame)
  expect(colorsAt([102, -32])).toEqual(['0,8,0'])
  figure.opacity = 255
  expect(colorsAt([102, -32])).toEqual([GREEN])
})

test('needs only a few more draw calls for figures that fade as one picture', () => {
  const drawElements = vi.spyOn(WebGL2RenderingContext.prototype, 'drawElements')
  const drawCalls = () => {
    // the second frame counts, because the first one after a change may need more
    loop.step(0)
    drawElements.mockClear()
    loop.step(0)
    return drawElements.mock.calls.length
  }
  const sheet = stripes('#f00', '#0f0')
  const figures = Array.from({ length: 9 }, (_, i) => {
    const figure = add(layer, i * 30, 0)
    add(figure, 0, 0, sheet)
    add(figure, 0, 0, sheet)
    return figure
  })
  expect(drawCalls()).toBe(1)
  for (const figure of [figures[2], figures[5]]) {
    if (!figure) continue
    figure.fadesWhole = true
    figure.opacity = 127
  }
  // each fading figure is first drawn to a texture of its own
  expect(drawCalls()).toBe(3)
  expect(colorsAt([-5, 0], [55, 0])).toEqual([RED, '8,0,0'])
})

test('draws siblings in their order, and by zIndex after sorting', () => {
  const [a, b] = [add(layer, 0, 0, stripes('#f00')), add(layer, 0, 0, stripes('#0f0'))]
  expect(colorsAt([0, 0])).toEqual([GREEN])
  a.zIndex = 5
  b.zIndex = 3
  expect(colorsAt([0, 0])).toEqual([GREEN])
  layer.sortChildren()
  expect(colorsAt([0, 0])).toEqual([RED])
  b.siblingIndex = 1
  expect(colorsAt([0, 0])).toEqual([GREEN])
  b.destroy()
  expect(colorsAt([0, 0])).toEqual([RED])
})

test('removes nodes, visible or not, and shows them again', () => {
  const [red, green] = [add(layer, 0, 0, stripes('#f00')), add(layer, 50, 0, stripes('#0f0'))]
  red.active = false
  expect(colorsAt([0, 0], [50, 0])).toEqual([BLACK, GREEN])
  red.detach()
  green.skin?.showFrame(stripes('#00f'))
  expect(colorsAt([0, 0], [50, 0])).toEqual([BLACK, BLUE])
  layer.addChild(red)
  red.active = true
  expect(colorsAt([0, 0], [50, 0])).toEqual([RED, BLUE])
  green.active = false
  green.detach()
  expect(colorsAt([0, 0], [50, 0])).toEqual([RED, BLACK])
})

test('stretches boxes and pictures to the size of their node', () => {
  const bar = add(layer, 0, 0)
  bar.setSize(100, 4)
  bar.skin?.showBox('#0000ff')
  expect(colorsAt([-48, 0], [48, 0], [52, 0], [0, 4])).toEqual([BLUE, BLUE, BLACK, BLACK])
  bar.width = 50
  expect(colorsAt([-48, 0], [23, 0])).toEqual([BLACK, BLUE])
  bar.width = 0
  expect(colorsAt([0, 0])).toEqual([BLACK])
  const tile = add(layer, 200, 0, stripes('#f00'))
  tile.setSize(100, 100)
  expect(colorsAt([152, 48], [248, -48])).toEqual([RED, RED])
})

test('tints, greys and adds light', () => {
  const node = add(layer, 0, 0, stripes('#fff'))
  node.skin?.tint({ color: 0x00ff00 })
  expect(colorsAt([0, 0])).toEqual([GREEN])
  add(layer, 0, 0, stripes('#f00')).skin?.tint({ glow: true })
  expect(colorsAt([0, 0])).toEqual(['16,16,0'])
  const gray = add(layer, 50, 0, stripes('#f00'))
  gray.skin?.tint({ gray: true })
  const [r, g, b] = colorsAt([50, 0])[0]?.split(',') ?? []
  expect(r).toBe(g)
  expect(g).toBe(b)
  expect(r !== '0').toBe(true)
})

test('detects touches where a sheet is opaque', () => {
  const sheet = stripes('#f00', '#0000', '#00f')
  expect([5, 15, 25].map(x => isSolid(sheet, x, 5))).toEqual([true, false, true])
})

test('draws texts at their alignment, and needs little memory for many of them', async () => {
  await fontsReady('█名字0123456789')
  const name = add(layer, 0, 0)
  name.skin?.showText('███', { size: 20, color: '#f00' })
  expect(colorsAt([0, 0])).toEqual([RED])
  const width = name.measure().width
  expect(width).toBeGreaterThan(20)
  const pagesBefore = ink.pages
  for (let i = 0; i < 2000; i++) name.skin?.showText(`名字${i}`, { size: 20, color: '#f00' })
  expect(ink.pages - pagesBefore).toBeLessThanOrEqual(1)
  name.skin?.showText('███', { size: 20, color: '#00f', align: 'left' })
  expect(colorsAt([-5, 0], [5, 0])).toEqual([BLACK, BLUE])
})

test('draws only visible texts again when the window grows', async () => {
  const { ratio } = ink
  const drawnRatios: number[] = []
  const end = ink.text('清晰', { size: 20 }, ({ page }) => drawnRatios.push(page.ratio))
  await expect.poll(() => drawnRatios.length).toBe(1)
  ink.ratio = ratio * 2
  // a text that isn't shown any more isn't drawn again
  end()
  ink.ratio = ratio
  expect(drawnRatios).toEqual([ratio, ratio * 2])
})

test('frees old texts when the window keeps growing', () => {
  const name = add(layer, 0, 0)
  const { ratio, pages } = ink
  for (let i = 1; i <= 20; i++) {
    ink.ratio = ratio + i / 100
    name.skin?.showText('███', { size: 20, color: '#f00' })
    loop.step(0)
  }
  expect(colorsAt([0, 0])).toEqual([RED])
  ink.ratio = ratio
  expect(ink.pages - pages).toBeLessThanOrEqual(2)
})

test('keeps names sharp when the window grows', () => {
  const name = add(layer, 0, 0)
  name.skin?.showText('██', { size: 20, color: '#f00' })
  const { ratio } = ink
  const write = vi.spyOn(CanvasRenderingContext2D.prototype, 'fillText')
  ink.ratio = ratio * 2
  expect(colorsAt([0, 0])).toEqual([RED])
  expect(write.mock.calls.map(([text]) => text)).toContain('██')
  write.mockClear()
  expect(colorsAt([0, 0])).toEqual([RED])
  expect(write).not.toHaveBeenCalled()
  ink.ratio = ratio
})

test('uses the same font for names as the windows', () => {
  const check = vi.spyOn(document.fonts, 'check')
  add(layer, 0, 0).skin?.showText('城主', { size: 20 })
  expect(check.mock.lastCall).toEqual([expect.stringContaining('"LXGW WenKai Screen"'), '城主'])
})

test('draws numbers from glyphs, on the map and in windows', async () => {
  // the letter "b" stands for a word; the font has no "?", so that is left out
  const font = await makeDigitFont('red', 40, { b: '███' })
  const digits = new Node().addComponent(DigitSprites)
  digits.show('b?b', font)
  layer.addChild(digits.node)
  expect(colorsAt([-20, 0], [20, 0]).includes(BLACK)).toBe(false)
  const beginsAtItsNode = 0
  digits.align = beginsAtItsNode
  digits.show('b')
  expect(colorsAt([-20, 0], [20, 0]).map(color => color === BLACK)).toEqual([true, false])

  place.addChild(digits.node)
  expect(colorsAt([20, 0])).toEqual([BLACK])
  // windows show each glyph on a small canvas, which has red ink in its middle
  const shown = [...document.querySelectorAll<HTMLCanvasElement>('canvas:not(.map)')].filter(
    c => c.getContext('2d')?.getImageData(20, 20, 1, 1).data[0],
  )
  expect(shown).toHaveLength(1)
})

test('draws a node that was built without a screen, or for a window, when it is added to the map', () => {
  const plate = new Node('plate')
  const bar = plate.addChild(new Node('bar')).addComponent(Drawn)
  bar.node.setSize(40, 40)
  bar.showBox('#fff')
  bar.tint({ color: 0xff0000 })
  layer.addChild(plate)
  expect(colorsAt([0, 0])).toEqual([RED])
  place.addChild(plate)
  expect(colorsAt([0, 0])).toEqual([BLACK])
  layer.addChild(plate)
  expect(colorsAt([15, 15])).toEqual([RED])
})

test('moves and zooms the picture with the camera, and converts points back', () => {
  add(layer, 1000, -500, stripes('#f00'))
  map.camera.node.setPosition(1000, -500)
  expect(colorsAt([0, 0], [8, 0])).toEqual([RED, BLACK])
  // half of the usual height: everything is drawn twice as large
  map.camera.orthoHeight = stage.height / 4
  expect(colorsAt([8, 0], [12, 0])).toEqual([RED, BLACK])

  const node = add(layer, 980, -490)
  node.angle = 30
  node.scale = 2
  expect(node.toScreen()).toEqual({ x: stage.width / 2 - 40, y: stage.height / 2 - 20 })
  const onScreen = node.toScreen(3, 4)
  const back = node.fromScreen(onScreen.x, onScreen.y)
  expect([back.x, back.y].map(v => v.toFixed(6))).toEqual(['3.000000', '4.000000'])
})

/** Simulates the loss of the graphics context. The returned function restores it. */
async function loseContext(): Promise<() => Promise<unknown>> {
  const canvas = document.querySelector('canvas')
  const card = canvas?.getContext('webgl2')?.getExtension('WEBGL_lose_context')
  const heard = (event: string) => new Promise(done => canvas?.addEventListener(event, done, { once: true }))
  const lost = heard('webglcontextlost')
  card?.loseContext()
  await lost
  // the context can only be restored after the event has been handled
  await new Promise(requestAnimationFrame)
  return () => {
    const restored = heard('webglcontextrestored')
    card?.restoreContext()
    return restored
  }
}

test('draws everything again after the graphics context was lost', async () => {
  add(layer, 0, 0, stripes('#f00'))
  add(layer, 50, 0).skin?.showText('███', { size: 20, color: '#0f0' })
  expect(colorsAt([0, 0], [50, 0])).toEqual([RED, GREEN])
  const restore = await loseContext()
  expect(colorsAt([0, 0])).toEqual([BLACK])
  await restore()
  expect(colorsAt([0, 0], [50, 0])).toEqual([RED, GREEN])
})

/** Loads a picture of stripes from a file, large enough that its full image doesn't stay in memory. */
async function pictureOf(...colors: string[]): Promise<Picture> {
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = 300
  const paint = canvas.getContext('2d')
  for (const [i, color] of colors.entries()) {
    if (!paint) break
    paint.fillStyle = color
    paint.fillRect((i * 300) / colors.length, 0, 300 / colors.length, 300)
  }
  const loading = assets.picture(canvas.toDataURL())
  // a picture is ready only when a frame has sent it to the graphics card
  const steps = setInterval(() => loop.step(0), 10)
  const picture = (await loading).hold()
  await expect.poll(() => picture.isFull).toBe(false)
  clearInterval(steps)
  return picture
}

test('shows, greys and hit-tests pictures whose image is only on the graphics card', async () => {
  const picture = await pictureOf('#f00', '#0000', '#00f')
  const node = add(layer, 0, 0, picture)
  expect(colorsAt([-100, 0], [0, 0], [100, 0])).toEqual([RED, BLACK, BLUE])
  expect([50, 150, 250].map(x => isSolid(picture, x, 150))).toEqual([true, false, true])
  node.skin?.tint({ gray: true })
  const isGray = () => {
    const [firstStripe = '', transparentStripe] = colorsAt([-100, 0], [0, 0])
    const [red, green, blue] = firstStripe.split(',')
    return red === green && green === blue && transparentStripe === BLACK
  }
  expect(isGray()).toBe(true)
  await expect.poll(() => picture.isFull).toBe(false)
  expect(isGray()).toBe(true)

  const inWindow = place.addChild(new Node())
  inWindow.skin?.showFrame(picture)
  await expect.poll(() => picture.isFull).toBe(true)
  const canvas = document.querySelector<HTMLCanvasElement>('canvas.frame')
  // the edges of the stripes, at 100 and 200, are sharp: this isn't the smaller copy
  const colorAt = (x: number) => canvas?.getContext('2d')?.getImageData(x, 150, 1, 1).data.join()
  expect([98, 102, 198, 202].map(colorAt)).toEqual(['255,0,0,255', '0,0,0,0', '0,0,0,0', '0,0,255,255'])
  inWindow.destroy()
  loop.sweep()
  await expect.poll(() => picture.isFull).toBe(false)
  picture.release()
})

test('loads pictures again after the graphics context was lost, and for the next map', async () => {
  const picture = await pictureOf('#f00')
  add(layer, 0, 0, picture)
  expect(colorsAt([0, 0])).toEqual([RED])
  const restore = await loseContext()
  await restore()
  await expect.poll(() => colorsAt([0, 0])).toEqual([RED])

  map.root.destroy()
  loop.sweep()
  map = await MapCanvas.create(place)
  add(map.root.addChild(new Node('layer')), 0, 0, picture)
  await expect.poll(() => colorsAt([0, 0])).toEqual([RED])
  picture.release()
})

test("doesn't send pictures to a restored graphics card that were freed meanwhile", async () => {
  const picture = await pictureOf('#f00')
  const restore = await loseContext()
  await restore()
  // the full image is loaded again, and would be sent with the next frame
  await expect.poll(() => picture.isFull).toBe(true)
  picture.release()
  assets.sweep()
  const createTexture = vi.spyOn(WebGL2RenderingContext.prototype, 'createTexture')
  loop.step(0)
  expect(createTexture).not.toHaveBeenCalled()
})

test('adjusts its resolution when the window moves to a finer screen', () => {
  const width = () => document.querySelector('canvas')?.width ?? 0
  loop.step(0)
  const before = width()
  vi.spyOn(window, 'devicePixelRatio', 'get').mockReturnValue(devicePixelRatio * 1.5)
  loop.step(0)
  expect(width() / before).toBeCloseTo(1.5, 1)
  vi.restoreAllMocks()
})

test('draws a hidden map only once a minute', () => {
  const start = performance.now()
  const now = vi.spyOn(performance, 'now').mockReturnValue(start)
  const frames = vi.spyOn(WebGLRenderer.prototype, 'render').mockReturnValue()
  const drawnOfFiveFrames = (): number => {
    for (let i = 0; i < 5; i++) loop.step(0)
    return frames.mock.calls.splice(0).length
  }
  expect(drawnOfFiveFrames()).toBe(5)
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  expect(drawnOfFiveFrames()).toBe(0)
  now.mockReturnValue(start + 61_000)
  expect(drawnOfFiveFrames()).toBe(1)
  vi.restoreAllMocks()
})

test('is removed with its place on the page', () => {
  add(layer, 0, 0, stripes('#f00'))
  place.destroy()
  loop.step(0)
  expect(document.querySelector('canvas')).toBeNull()
  expect(loop.size).toBe(0)
})
