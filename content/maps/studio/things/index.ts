// All kinds of things that stand on maps.
import { Mesh } from '../Mesh'
import * as camp from './camp'
import * as fortress from './fortress'
import * as heaven from './heaven'
import * as houses from './houses'
import * as monuments from './monuments'
import * as palace from './palace'
import * as stones from './stones'
import * as street from './street'
import * as tower from './tower'
import * as trees from './trees'
import * as walls from './walls'

/** The functions that build each kind of thing on a mesh. */
const makers = {
  house: houses.house,
  pavilion: houses.pavilion,
  cityWall: walls.cityWall,
  cityGate: walls.cityGate,
  bastion: fortress.bastion,
  gatehouse: fortress.gatehouse,
  rubble: fortress.rubble,
  catapult: fortress.catapult,
  stakes: fortress.stakes,
  rack: fortress.rack,
  dummy: fortress.dummy,
  drum: fortress.drum,
  standard: fortress.standard,
  marquee: fortress.marquee,
  swords: fortress.swords,
  brazier: fortress.brazier,
  palaceWall: palace.palaceWall,
  column: palace.column,
  colonnade: palace.colonnade,
  screen: palace.screen,
  throne: palace.throne,
  mirror: palace.mirror,
  feast: palace.feast,
  archway: walls.archway,
  bridge: walls.bridge,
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
  lion: monuments.lion,
  censer: monuments.censer,
  stele: monuments.stele,
  banner: monuments.banner,
  tent: camp.tent,
  hearth: camp.hearth,
  logs: camp.logs,
  fence: walls.fence,
  boat: camp.boat,
  pagoda: houses.pagoda,
  tea: street.tea,
  planter: street.planter,
  carpet: monuments.carpet,
  cart: street.cart,
  notices: street.notices,
  trigrams: monuments.trigrams,
  crops: camp.crops,
  ...tower,
  ...heaven,
} as const satisfies Record<string, (m: Mesh, options: never) => void>

export type Kind = keyof typeof makers
export type Options<K extends Kind> = Parameters<(typeof makers)[K]>[1]

/** The mesh of a thing. Variants of the same thing differ in their random details. */
export function build(kind: Kind, options: object, variant: number): Mesh {
  // the seed: any number will do that is another one for each variant
  const mesh = new Mesh(variant * 31 + kind.length * 7 + 5)
  ;(makers[kind] as (m: Mesh, options: object) => void)(mesh, options)
  return mesh
}
