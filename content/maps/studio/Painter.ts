// Paints maps with WebGL: everything is a solid body, lit by one sun and the sky, and seen from above at an angle.
import { type Sky, skies } from '../moods'
import { pavings, type Thing } from '../plan'
import { random } from '../random'
import { CELL, RISE, SHORTENING, WATER } from '../Terrain'
import type { Ground } from './Ground'
import {
  bindTexture,
  compileProgram,
  createTarget,
  createTexture,
  type GL,
  setUniforms,
  type Target,
} from './gl'
import groundSource from './glsl/ground.frag.glsl?raw'
import lightSource from './glsl/light.frag.glsl?raw'
import mirroredSource from './glsl/mirrored.frag.glsl?raw'
import noiseSource from './glsl/noise.glsl?raw'
import placeSource from './glsl/place.vert.glsl?raw'
import shadowSource from './glsl/shadow.frag.glsl?raw'
import thingsSource from './glsl/things.frag.glsl?raw'
import { CORNER, materials } from './Mesh'
import { looks } from './moods'
import { build } from './things'

/** Pixels that a step of one pixel to the south, or one pixel up, takes in the picture. */
const KY = SHORTENING
const KZ = Math.sqrt(1 - KY * KY)
/** Bytes of a number in the buffers. */
const FLOAT = 4
/** How many numbers place a thing: see `Batch.all`. */
const PLACE = 8
/** Lights that together make up the sun, and those that make up the sky. */
const SUNS = 7
const SKIES = 20
/** Lamps that may shine into one picture. */
const LAMPS = 48
/** Width and height of the shadow map of each light, in pixels. */
const SHADOW = 1536
/** The names and numbers of the skies in the shaders, which get the map's own as `uMood`. */
const skyIds = { DAY: 0, CAVE: 1, SKY: 2 } satisfies Record<Uppercase<Sky>, number>
const skyOf = ({ plan }: Ground) => skyIds[skies[plan.mood].toUpperCase() as Uppercase<Sky>]
/**
 * Things in or over water or a chasm. They are placed at height 0, that of flat land, and not on the ground below them.
 * The shapes of those that touch the water reach down to its surface (`WATER`).
 */
const overWater = new Set<Thing['kind']>(['lotus', 'boat', 'reeds', 'bridge', 'chain', 'islet'])
/** Height of the highest thing, in pixels: its top and its shadow may reach this far into a picture. */
const TALLEST = 520

/** A part of the map, and the direction from which a camera or a light sees it. */
interface View {
  /** The part of the ground, in ground pixels. */
  rect: readonly [left: number, top: number, width: number, height: number]
  /** How far a point appears shifted over the ground, for each pixel of its height. */
  slide: readonly [number, number]
  /** The reflection in the water: upside down, and without small things. */
  mirrored?: true
}

/** Things that look the same, and are drawn together. */
interface Batch {
  mesh: WebGLVertexArrayObject
  /** Number of corners of the mesh. */
  corners: number
  /** Buffer for the things that are visible in the current view. */
  places: WebGLBuffer
  /**
   * `PLACE` numbers for each thing: x, y, z, size, cosine and sine of its turn, and two random ones, by which the
   * shaders vary the tint of leaves and the patterns.
   */
  all: Float32Array
  /** Distance of the furthest corner from the thing's middle, in pixels. */
  reach: number
  /** Whether these are grass and flowers, which have no reflection and keep out no light of the sky. */
  small: boolean
}

/** A light on the map. */
export interface Lamp {
  /** Place and reach in pixels. */
  x: number
  y: number
  z: number
  reach: number
  color: readonly [number, number, number]
}

/** A direction from which the sun or the sky shines. */
interface Light {
  slide: View['slide']
  /** Its share of the light of the sun, or of the sky. */
  gives: number
}

/** Paints a map on its canvas, one part at a time. */
export class Painter {
  readonly canvas: HTMLCanvasElement
  readonly #gl: GL
  readonly #ground: Ground
  readonly #batches: Batch[] = []
  readonly #lamps: Lamp[]
  readonly #lights: Light[]
  readonly #groundMesh: WebGLVertexArrayObject
  /** Without corners, for programs that fill the whole canvas. */
  readonly #nothing: WebGLVertexArrayObject
  // the fields of the ground with the same names, as textures
  readonly #natural: WebGLTexture
  readonly #laid: WebGLTexture
  readonly #paving: WebGLTexture
  readonly #programs: Record<'things' | 'ground' | 'shadow' | 'light' | 'mirrored', WebGLProgram>
  readonly #scene: Target
  /** The scene as the water reflects it, before and after it is lit. */
  readonly #mirror: Target
  readonly #mirrored: { frame: WebGLFramebuffer; color: WebGLTexture }
  readonly #shadows: { frame: WebGLFramebuffer; layers: WebGLTexture }

  constructor(ground: Ground, things: readonly Thing[], lamps: Lamp[], width: number, height: number) {
    this.#ground = ground
    this.#lamps = lamps
    this.canvas = Object.assign(document.createElement('canvas'), { width, height })
    // the canvas gets finished pictures, and keeps them until they are copied
    const gl = this.canvas.getContext('webgl2', {
      antialias: false,
      depth: false,
      alpha: false,
      preserveDrawingBuffer: true,
    })
    if (!gl) throw new Error('The browser offers no WebGL 2')
    this.#gl = gl
    // for drawing into textures of fractions, and for reading smoothly between their pixels
    gl.getExtension('EXT_color_buffer_float')
    gl.getExtension('OES_texture_float_linear')

    const look = looks[ground.plan.mood]
    const defines: Record<string, string | number> = {
      ...Object.fromEntries(materials.map((m, i) => [m, i])),
      ...Object.fromEntries(pavings.map((p, i) => [p.toUpperCase(), i])),
      ...skyIds,
      // the ground as a kind of surface; `things.frag.glsl` lists the others
      GROUND: '0.',
      KY,
      KZ,
      WATER: WATER.toFixed(1),
      SUNS,
      LIGHTS: SUNS + SKIES,
      LAMPS,
      ...look.constants,
    }
    const head = `#version 300 es\nprecision highp float;\nprecision highp int;\n${Object.entries(defines)
      .map(([name, value]) => `#define ${name} ${value}`)
      .join('\n')}\n`
    // one triangle that covers the whole canvas
    const flat = `${head}void main(){vec2 p=vec2(gl_VertexID&1,gl_VertexID>>1)*4.-1.;gl_Position=vec4(p,0,1);}`
    const vertex = head + placeSource
    this.#programs = {
      things: compileProgram(gl, vertex, head + noiseSource + thingsSource),
      ground: compileProgram(gl, vertex, head + noiseSource + groundSource),
      shadow: compileProgram(gl, vertex, head + shadowSource),
      light: compileProgram(gl, flat, head + noiseSource + lightSource),
      mirrored: compileProgram(gl, flat, head + mirroredSource),
    }

    const { natural, laid } = ground
    this.#natural = createTexture(gl, gl.RGBA32F, natural.width, natural.height, gl.LINEAR)
    gl.texSubImage2D(gl.TEXTURE_2D, 0, 0, 0, natural.width, natural.height, gl.RGBA, gl.FLOAT, natural.values)
    this.#laid = createTexture(gl, gl.R32F, laid.width, laid.height, gl.LINEAR)
    gl.texSubImage2D(gl.TEXTURE_2D, 0, 0, 0, laid.width, laid.height, gl.RED, gl.FLOAT, laid.values)
    // one byte for each pixel: without this, rows would have to be multiples of four bytes long
    gl.pixelStorei(gl.UNPACK_ALIGNMENT, 1)
    this.#paving = createTexture(gl, gl.R8, laid.width, laid.height)
    gl.texSubImage2D(gl.TEXTURE_2D, 0, 0, 0, laid.width, laid.height, gl.RED, gl.UNSIGNED_BYTE, ground.paving)

    this.#groundMesh = this.#meshOfGround()
    this.#nothing = gl.createVertexArray()
    this.#makeBatches(things)
    this.#lights = lightsOf(look.sun)

    // twice as large as the canvas, so that edges become smooth
    this.#scene = createTarget(gl, width * 2, height * 2)
    this.#mirror = createTarget(gl, width, height)
    this.#mirrored = {
      frame: gl.createFramebuffer(),
      color: createTexture(gl, gl.RGBA16F, width, height, gl.LINEAR),
    }
    gl.bindFramebuffer(gl.FRAMEBUFFER, this.#mirrored.frame)
    gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT0, gl.TEXTURE_2D, this.#mirrored.color, 0)
    this.#shadows = this.#shadowLayers()
  }

  /** Makes a shadow map for each light: the layers of one texture. */
  #shadowLayers() {
    const gl = this.#gl
    const layers = gl.createTexture()
    const kind = gl.TEXTURE_2D_ARRAY
    gl.bindTexture(kind, layers)
    gl.texStorage3D(kind, 1, gl.DEPTH_COMPONENT24, SHADOW, SHADOW, SUNS + SKIES)
    gl.texParameteri(kind, gl.TEXTURE_COMPARE_MODE, gl.COMPARE_REF_TO_TEXTURE)
    gl.texParameteri(kind, gl.TEXTURE_COMPARE_FUNC, gl.LEQUAL)
    for (const filter of [gl.TEXTURE_MIN_FILTER, gl.TEXTURE_MAG_FILTER])
      gl.texParameteri(kind, filter, gl.LINEAR)
    for (const side of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T]) gl.texParameteri(kind, side, gl.CLAMP_TO_EDGE)
    return { frame: gl.createFramebuffer(), layers }
  }

  /** Sends the mesh of the ground to the graphics card. */
  #meshOfGround(): WebGLVertexArrayObject {
    const gl = this.#gl
    const { corners, triangles } = this.#ground.mesh()
    const mesh = gl.createVertexArray()
    gl.bindVertexArray(mesh)
    gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer())
    gl.bufferData(gl.ARRAY_BUFFER, corners, gl.STATIC_DRAW)
    // the point and its normal, three numbers each
    for (const input of [0, 1]) {
      gl.enableVertexAttribArray(input)
      gl.vertexAttribPointer(input, 3, gl.FLOAT, false, 6 * FLOAT, input * 3 * FLOAT)
    }
    gl.bindBuffer(gl.ELEMENT_ARRAY_BUFFER, gl.createBuffer())
    gl.bufferData(gl.ELEMENT_ARRAY_BUFFER, triangles, gl.STATIC_DRAW)
    return mesh
  }

  /** Builds the mesh of each different thing once, and collects the places of all that look like it. */
  #makeBatches(things: readonly Thing[]): void {
    const gl = this.#gl
    const next = random(11)
    const alike = new Map<string, Thing[]>()
    for (const thing of things) {
      const key = `${thing.kind} ${thing.variant} ${JSON.stringify(thing.options)}`
      const list = alike.get(key)
      if (list) list.push(thing)
      else alike.set(key, [thing])
    }
    for (const list of alike.values()) {
      const { kind, options, variant } = list[0] as Thing
      const mesh = build(kind, options, variant)
      let reach = 0
      for (let i = 0; i < mesh.length; i += CORNER)
        reach = Math.max(reach, Math.hypot(mesh.data[i] ?? 0, mesh.data[i + 1] ?? 0))
      const all = new Float32Array(list.length * PLACE)
      for (const [i, thing] of list.entries()) {
        const [x, y] = [thing.x * CELL, thing.y * CELL]
        const turn = (thing.turn * Math.PI) / 180
        const z = overWater.has(kind) ? 0 : this.#ground.terrain.height(thing.x, thing.y)
        all.set([x, y, z, thing.size, Math.cos(turn), Math.sin(turn), next(), next()], i * PLACE)
      }
      const vao = gl.createVertexArray()
      gl.bindVertexArray(vao)
      gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer())
      gl.bufferData(gl.ARRAY_BUFFER, mesh.data.subarray(0, mesh.length), gl.STATIC_DRAW)
      // point, normal, place in the pattern, colour and material (see CORNER): the input of the shader, how many numbers
      // it has, and the first of them
      for (const [input, size, from] of [
        [0, 3, 0],
        [1, 3, 3],
        [2, 2, 6],
        [3, 4, 8],
      ] as const) {
        gl.enableVertexAttribArray(input)
        gl.vertexAttribPointer(input, size, gl.FLOAT, false, CORNER * FLOAT, from * FLOAT)
      }
      const places = gl.createBuffer()
      gl.bindBuffer(gl.ARRAY_BUFFER, places)
      // the two halves of a thing's place, the same for all corners of it
      for (const [input, from] of [
        [4, 0],
        [5, 4],
      ] as const) {
        gl.enableVertexAttribArray(input)
        gl.vertexAttribPointer(input, 4, gl.FLOAT, false, PLACE * FLOAT, from * FLOAT)
        gl.vertexAttribDivisor(input, 1)
      }
      this.#batches.push({
        mesh: vao,
        corners: mesh.length / CORNER,
        places,
        all,
        reach,
        small: kind === 'tuft',
      })
    }
  }

  /** Draws all things that may be visible in the view; grass and flowers only if `small` is set. */
  #drawThings(program: WebGLProgram, view: View, { small }: { small: boolean }): void {
    const gl = this.#gl
    gl.useProgram(program)
    const ground = this.#ground
    bindTexture(gl, 0, this.#natural)
    const floats = {
      uRect: view.rect,
      uSlide: view.slide,
      uMirror: view.mirrored ? 1 : 0,
      uGround: [ground.left, ground.top, ground.width, ground.height],
    }
    setUniforms(gl, program, floats, { uNatural: 0 })
    const [left, top, width, height] = view.rect
    const [sx, sy] = view.slide
    for (const batch of this.#batches) {
      if (batch.small && !small) continue
      const visible: number[] = []
      for (let i = 0; i < batch.all.length; i += PLACE) {
        const [x = 0, y = 0, z = 0, size = 1] = batch.all.subarray(i, i + 4)
        const reach = batch.reach * size
        const high = batch.small ? 40 : TALLEST * Math.max(1, size)
        // where its foot and its top appear on the ground
        const [footX, topX] = [x - sx * z, x - sx * (z + high)]
        const [footY, topY] = [y - sy * z, y - sy * (z + high)]
        // its reflection hangs down from the surface of the water, which is a little lower than the ground: by less
        // than the 90 pixels that are added here
        const mirroredY = view.mirrored ? y + sy * high + 90 : y
        if (Math.max(footX, topX) + reach < left || Math.min(footX, topX) - reach > left + width) continue
        if (Math.max(footY, topY, mirroredY) + reach < top || Math.min(footY, topY) - reach > top + height)
          continue
        for (let k = 0; k < PLACE; k++) visible.push(batch.all[i + k] as number)
      }
      if (!visible.length) continue
      gl.bindVertexArray(batch.mesh)
      gl.bindBuffer(gl.ARRAY_BUFFER, batch.places)
      gl.bufferData(gl.ARRAY_BUFFER, new Float32Array(visible), gl.DYNAMIC_DRAW)
      gl.drawArraysInstanced(gl.TRIANGLES, 0, batch.corners, visible.length / PLACE)
    }
  }

  #drawGround(program: WebGLProgram, view: View): void {
    const gl = this.#gl
    const ground = this.#ground
    gl.useProgram(program)
    bindTexture(gl, 0, this.#natural)
    bindTexture(gl, 1, this.#laid)
    bindTexture(gl, 2, this.#paving)
    setUniforms(
      gl,
      program,
      {
        uRect: view.rect,
        uSlide: view.slide,
        uMirror: view.mirrored ? 1 : 0,
        uGround: [ground.left, ground.top, ground.width, ground.height],
      },
      { uNatural: 0, uLaid: 1, uPaving: 2, uMood: skyOf(ground) },
    )
    gl.bindVertexArray(this.#groundMesh)
    // the inputs that only things have: colour and material, then a place at 0, 0, 0 of size 1, without a turn
    gl.vertexAttrib4f(3, 1, 1, 1, 0)
    gl.vertexAttrib4f(4, 0, 0, 0, 1)
    gl.vertexAttrib4f(5, 1, 0, 0, 0)
    // high ground further south and low ground further north may be visible here, too; 40 pixels are a margin
    const reach = [0, ground.terrain.lowest, ground.terrain.highest].map(z => z * view.slide[1])
    const [top, bottom] = [view.rect[1], view.rect[1] + view.rect[3]]
    const { from, count } = ground.strip(top + Math.min(...reach) - 40, bottom + Math.max(...reach) + 40)
    gl.drawElements(gl.TRIANGLES, count, gl.UNSIGNED_INT, from * Uint32Array.BYTES_PER_ELEMENT)
  }

  /**
   * Paints the part of the map at (x, y), in picture pixels, onto the canvas. For previews the camera is
   * `far` times further away.
   */
  paint(x: number, y: number, far = 1): void {
    const gl = this.#gl
    const { width, height } = this.canvas
    const camera: View = { rect: [x, y / KY, width * far, (height * far) / KY], slide: [0, RISE] }
    gl.enable(gl.DEPTH_TEST)
    gl.clearColor(0, 0, 0, 0)

    const shadowRects = this.#lights.map((light, index) => this.#castShadows(camera, light, index))
    this.#drawScene(this.#scene, camera)
    this.#drawScene(this.#mirror, { ...camera, mirrored: true })

    gl.disable(gl.DEPTH_TEST)
    gl.bindVertexArray(this.#nothing)
    // the reflection with some light, each pixel of the canvas once
    const mirrored = this.#programs.mirrored
    gl.bindFramebuffer(gl.FRAMEBUFFER, this.#mirrored.frame)
    gl.viewport(0, 0, width, height)
    gl.useProgram(mirrored)
    this.#bindTarget(this.#mirror)
    setUniforms(gl, mirrored, {}, { uColor: 0, uNormal: 1, uDepth: 2 })
    gl.drawArrays(gl.TRIANGLES, 0, 3)

    // the picture: the scene in its light, with the reflection in the water
    const lighting = this.#programs.light
    gl.bindFramebuffer(gl.FRAMEBUFFER, null)
    gl.viewport(0, 0, width, height)
    gl.useProgram(lighting)
    this.#bindTarget(this.#scene)
    bindTexture(gl, 3, this.#mirrored.color)
    bindTexture(gl, 4, this.#natural)
    bindTexture(gl, 5, this.#shadows.layers, gl.TEXTURE_2D_ARRAY)
    const ground = this.#ground
    const lamps = this.#lampsNear(camera)
    setUniforms(
      gl,
      lighting,
      {
        uRect: camera.rect,
        uGround: [ground.left, ground.top, ground.width, ground.height],
        // the shader doesn't use the third number
        uLights: new Float32Array(this.#lights.flatMap(l => [...l.slide, 0, l.gives])),
        uShadowRects: new Float32Array(shadowRects.flat()),
        // one empty lamp at the end, since a list without any number is refused
        uLamps: new Float32Array([...lamps.flatMap(l => [l.x, l.y, l.z, l.reach]), 0, 0, 0, 0]),
      },
      {
        uColor: 0,
        uNormal: 1,
        uDepth: 2,
        uMirrored: 3,
        uNatural: 4,
        uShadows: 5,
        uLampCount: lamps.length,
        uMood: skyOf(ground),
      },
    )
    gl.uniform3fv(
      gl.getUniformLocation(lighting, 'uLampColors'),
      new Float32Array([...lamps.flatMap(l => l.color), 0, 0, 0]),
    )
    gl.drawArrays(gl.TRIANGLES, 0, 3)
    gl.finish()
  }

  /** The lamps that shine into a view. */
  #lampsNear({ rect: [left, top, width, height] }: View): Lamp[] {
    const isNear = ({ x, y, reach }: Lamp): boolean => {
      // tall things further south are visible, too, and may be lit there
      const bottom = top + height + 300
      return x > left - reach && x < left + width + reach && y > top - reach && y < bottom + reach
    }
    return this.#lamps.filter(isNear).slice(0, LAMPS)
  }

  /** Makes a drawn scene the first three textures that the next program reads. */
  #bindTarget(target: Target): void {
    bindTexture(this.#gl, 0, target.color)
    bindTexture(this.#gl, 1, target.normal)
    bindTexture(this.#gl, 2, target.depth)
  }

  /** Draws ground and things, not lit yet. */
  #drawScene(into: Target, view: View): void {
    const gl = this.#gl
    // a texture can't be read while something is drawn into it
    for (const unit of [0, 1, 2, 3, 4]) bindTexture(gl, unit, null)
    gl.bindFramebuffer(gl.FRAMEBUFFER, into.frame)
    gl.viewport(0, 0, into.width, into.height)
    gl.clear(gl.COLOR_BUFFER_BIT | gl.DEPTH_BUFFER_BIT)
    this.#drawGround(this.#programs.ground, view)
    this.#drawThings(this.#programs.things, view, { small: !view.mirrored })
  }

  /**
   * Fills the shadow map of one light, for everything that the camera sees. `index` is its place among the lights. Returns
   * the ground that the map covers.
   */
  #castShadows(camera: View, { slide }: Light, index: number): View['rect'] {
    const gl = this.#gl
    // how far the light sees a point from where the camera sees it, for each pixel of its height
    const [dx, dy] = [-slide[0], RISE - slide[1]]
    /**
     * The camera's part of the ground along one axis, widened by all that may cast a shadow into it, and by 8 pixels on
     * each side. `shift` is dx or dy.
     */
    const span = (from: number, size: number, shift: number) => {
      const ends = [(this.#ground.terrain.lowest - 20) * shift, TALLEST * shift]
      const before = Math.min(0, ...ends)
      const after = Math.max(0, ...ends)
      return [from + before - 8, size + after - before + 16] as const
    }
    const [left, width] = span(camera.rect[0], camera.rect[2], dx)
    const [top, height] = span(camera.rect[1], camera.rect[3], dy)
    const view: View = { rect: [left, top, width, height], slide }
    gl.bindFramebuffer(gl.FRAMEBUFFER, this.#shadows.frame)
    gl.framebufferTextureLayer(gl.FRAMEBUFFER, gl.DEPTH_ATTACHMENT, this.#shadows.layers, 0, index)
    gl.drawBuffers([gl.NONE])
    gl.viewport(0, 0, SHADOW, SHADOW)
    gl.clear(gl.DEPTH_BUFFER_BIT)
    this.#drawGround(this.#programs.shadow, view)
    // grass throws shadows in the sun, but hides no light of the sky
    this.#drawThings(this.#programs.shadow, view, { small: index < SUNS })
    return view.rect
  }
}

/** The sun as a small disc of lights, so that its shadows are soft, and the sky as many weak lights all around. */
function lightsOf(sun: readonly [number, number, number]): Light[] {
  const lights: Light[] = []
  for (let i = 0; i < SUNS; i++) {
    // a ring of lights, and the last one in its middle
    const a = (i / (SUNS - 1)) * Math.PI * 2
    const r = i === SUNS - 1 ? 0 : 0.042
    lights.push({
      slide: [sun[0] / sun[2] + Math.cos(a) * r, sun[1] / sun[2] + Math.sin(a) * r],
      gives: 1 / SUNS,
    })
  }
  let total = 0
  const firstOfSky = lights.length
  for (let i = 0; i < SKIES; i++) {
    const t = (i + 0.5) / SKIES
    const tilt = Math.acos(1 - t * 0.46) // down to some 33 degrees over the ground
    // the golden angle, which spreads the lights evenly
    const a = i * 2.39996
    // the lower a light is, the weaker
    const gives = Math.cos(tilt)
    total += gives
    lights.push({ slide: [Math.tan(tilt) * Math.cos(a), Math.tan(tilt) * Math.sin(a)], gives })
  }
  // together they give 1, as the lights of the sun do
  for (const light of lights.slice(firstOfSky)) light.gives /= total
  return lights
}
