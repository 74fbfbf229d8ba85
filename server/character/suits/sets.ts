// Sets of gear with slots of their own: the skills of complete sets, and the sets of bots.

import { setSkills } from '../../../content/items/setSkills'
import { allSets, gearSets, pieceOf, setTierAt } from '../../../content/items/sets'
import { findRow } from '../../../content/tables'
import { ProtoId } from '../../../protocol/ids'
import { itemAt, makeGear } from '../../base/goods/bag'
import { forgetSkill, giveSkill, setNextLevel } from '../../combat/skills'
import { feature } from '../../feature'
import { sumBlowEffects } from '../../world/blowEffects'
import type { Player } from '../../world/Player'
import { isOpen } from '../../world/rules'

/** Bots wear the sets of this many levels below their own. */
const LEVELS_BEHIND = 5

const { lotus, sea } = setSkills
/** The sets that give a skill, and the tier of the complete set from which on they do. */
const setsWithSkill = [
  { set: gearSets.zodiac, skill: setSkills.stars.id, since: 1 },
  { set: gearSets.nezha, skill: lotus.id, since: 1 },
  { set: gearSets.nezha, skill: sea.id, since: sea.since },
]

/** The tier of a set, which is that of its lowest piece; 0 while a piece is missing. */
const wholeTier = (player: Player, { container, pieces }: (typeof setsWithSkill)[number]['set']): number =>
  Math.min(
    ...pieces.map((_, slot) => findRow('EquipCfg', itemAt(player, container, slot)?.id ?? '')?.itemLv ?? 0),
  )

/** Gives the skills of complete sets, and removes those of incomplete ones. */
function learn(player: Player): void {
  for (const { set, skill, since } of setsWithSkill) {
    const known = player.role.skills?.[skill]
    const lv = Math.max(0, wholeTier(player, set) - since + 1)
    if (lv === (known?.lv ?? 0)) continue
    if (!lv) forgetSkill(player, skill)
    else if (!known) giveSkill(player, skill, lv)
    // raises the level, since a removed and added skill would lose its place on the quick bar
    else setNextLevel(player, { id: skill, lv: lv - 1 }, known)
  }
}

const { hats } = gearSets
/** The sets whose pieces have special effects. */
const setsWithGifts = allSets.flatMap(({ container, gifts }) => (gifts ? [{ place: container, gifts }] : []))

export default feature({
  /** Hat and shield are visible to others. */
  appearance: player => ({
    douLiId: itemAt(player, hats.container, 0)?.id,
    hunDunId: itemAt(player, hats.container, 1)?.id,
  }),

  matures(player) {
    const { items } = player.role
    for (const set of allSets) {
      const tier = isOpen(player, set.system) ? setTierAt(set, player.lv - LEVELS_BEHIND) : 0
      if (!tier) continue
      for (const slot of set.pieces.keys())
        items?.push(makeGear(player, pieceOf(set, tier, slot), set.container, slot))
    }
    learn(player)
  },

  dressed: learn,
  // a later version of the game may have added skills to a set
  ready: learn,

  /** The two skills of Nezha's set share their cooldown. */
  usedSkill(player, { id, cd }) {
    const pair: number[] = [lotus.id, sea.id]
    const other = pair.includes(id) ? pair.find(skill => skill !== id) : undefined
    if (other === undefined || !player.role.skills?.[other]) return
    player.readyAt.set(other, player.readyAt.get(id) ?? 0)
    player.send(ProtoId.S_617, { list: [String(other)], time: cd })
  },

  blowEffects: player =>
    sumBlowEffects(
      (player.role.items ?? []).flatMap(({ currentIndexX }) =>
        setsWithGifts.flatMap(({ place, gifts }) => (place === currentIndexX ? gifts : [])),
      ),
    ),
})
