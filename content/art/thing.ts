// What a picture of a thing is made of.
import { paints } from './palettes'
import { axes, type V3 } from './skeleton'
import type { Uniforms } from './studio/easel'
import { shader } from './studio/Studio'

export interface Thing {
  /** The icon's name in the design tables; things that come in many makes have the number of theirs behind it. */
  name: string
  shader: string
  shot: Uniforms
  /** How far the light of what glows reaches, in pixels. */
  halo?: number
  /** A flat picture whose shader finds this outline. */
  outline?: string
}

/** What a thing is made of, its ornaments, what shines, what is dark. */
export type Colors = readonly [body: string, trim: string, light: string, dark: string]
export const dyes = ([Body, Trim, Light, Dark]: Colors): Uniforms => paints({ Body, Trim, Light, Dark })

/** Seen from the front and a little from above, after a nod, a turn and a tip. */
export const seen = (turned: V3 = [0, 0, 0]): Uniforms => ({
  uDir: 4,
  uTilt: 0.2,
  uRoot: axes(turned).flat(),
  uRootAt: [0, 0, 0],
})

export const solid = (model: string, defines: Record<string, number>): string =>
  shader(['shapes', model, 'solid'], defines)
