// All kinds of things that stand on maps.
import { Mesh } from '../Mesh'
import * as camp from './camp'
import * as fortress from './fortress'
import * as heaven from './heaven'
import { house, pagoda, pavilion } from './houses'
import * as monuments from './monuments'
import * as palace from './palace'
import * as stones from './stones'
import * as street from './street'
import * as tower from './tower'
import { bamboo, broadTree, bush, lotus, pine, reeds, tuft, willow } from './trees'
import * as walls from './walls'

/** The functions that build each kind of thing on a mesh. */
const makers = {
  // one by one, since their files also export parts of things, which are no kinds
  house,
  pagoda,
  pavilion,
  bamboo,
  broadTree,
  bush,
  lotus,
  pine,
  reeds,
  tuft,
  willow,
  // whole files
  ...camp,
  ...fortress,
  ...heaven,
  ...monuments,
  ...palace,
  ...stones,
  ...street,
  ...tower,
  ...walls,
} as const satisfies Record<string, (m: Mesh, options: never) => void>

/** A kind of thing, such as `lamp`. */
export type Kind = keyof typeof makers
/** What can be chosen about a kind of thing, such as its colour. */
export type Options<K extends Kind> = Parameters<(typeof makers)[K]>[1]

/** The mesh of a thing. Variants of the same thing differ in their random details. */
export function build(kind: Kind, options: object, variant: number): Mesh {
  // the seed: any number will do that is another one for each variant
  const mesh = new Mesh(variant * 31 + kind.length * 7 + 5)
  ;(makers[kind] as (m: Mesh, options: object) => void)(mesh, options)
  return mesh
}
