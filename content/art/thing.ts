// The icon of a thing, and how it is seen.
import { paints } from './palettes'
import { FRONT } from './recipe'
import { axes, type V3 } from './skeleton'
import type { Uniforms } from './studio/easel'
import { shader } from './studio/Studio'

export interface Thing {
  /** The icon's name in the design tables. Icons that come in several colours end with a number: `ring_3`. */
  name: string
  shader: string
  /** The shader's inputs: colours, and from where the thing is seen. */
  shot: Uniforms
  /** How far the light of glowing parts reaches, in pixels. */
  halo?: number
  /** The outline of a flat sign, as an SVG path; the shader carves it in relief. */
  outline?: string
}

/** The colours of a thing: its material, its ornaments, its shining parts, its dark parts. */
export type Colors = readonly [body: string, trim: string, light: string, dark: string]
/** The same colours as the shaders' inputs. */
export const dyes = ([Body, Trim, Light, Dark]: Colors): Uniforms => paints({ Body, Trim, Light, Dark })

/** A view from the front and a little from above. The thing itself is turned by a nod, a turn and a tip, in radians. */
export const seen = (turned: V3 = [0, 0, 0]): Uniforms => ({
  uDir: FRONT,
  uTilt: 0.2,
  uRoot: axes(turned).flat(),
  uRootAt: [0, 0, 0],
})

/** The shader of a solid thing, whose shape is in the file `model` of glsl/. */
export const solid = (model: string, defines: Record<string, number>): string =>
  shader(['shapes', model, 'solid'], defines)
