import { Mesh } from '../Mesh'
import * as buildings from './buildings'
import * as stones from './stones'
import * as street from './street'
import * as trees from './trees'

/** How each kind of thing is built. Its options are all that it depends on. */
export const makers = {
  house: buildings.house,
  pavilion: buildings.pavilion,
  cityWall: buildings.cityWall,
  cityGate: buildings.cityGate,
  archway: buildings.archway,
  bridge: buildings.bridge,
  broadTree: trees.broadTree,
  pine: trees.pine,
  willow: trees.willow,
  bamboo: trees.bamboo,
  bush: trees.bush,
  reeds: trees.reeds,
  lotus: trees.lotus,
  tuft: trees.tuft,
  rock: stones.rock,
  crystal: stones.crystal,
  stalagmite: stones.stalagmite,
  stall: street.stall,
  goods: street.goods,
  lamp: street.lamp,
  well: street.well,
  lion: street.lion,
  censer: street.censer,
  stele: street.stele,
  banner: street.banner,
  tent: street.tent,
  hearth: street.hearth,
  logs: street.logs,
  fence: street.fence,
  hedge: street.hedge,
  boat: street.boat,
} as const satisfies Record<string, (m: Mesh, options: never) => void>

export type Kind = keyof typeof makers
export type Options<K extends Kind> = Parameters<(typeof makers)[K]>[1]

export function build(kind: Kind, options: object, variant: number): Mesh {
  const mesh = new Mesh(variant * 31 + kind.length * 7 + 5)
  ;(makers[kind] as (m: Mesh, options: object) => void)(mesh, options)
  return mesh
}
