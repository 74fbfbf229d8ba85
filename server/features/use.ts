// Things that do something when they are used.
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { feature } from '../feature'
import { Refusal } from '../Refusal'
import { entrance, home } from '../world/maps'
import type { Player } from '../world/Player'
import { travel } from '../world/travel'
import { BAG, type Item, owned, spend } from './bag'
import { study } from './skills'

/** What `useAttr` names, with the parameter that stands beside it. */
const effects: Record<string, (player: Player, parameter: number) => void> = {
  M_AddHp: (player, part) => player.recover(player.force.maxHp * part),
  M_AddMp: (player, part) => player.recover(0, player.force.maxMp * part),
  M_GoHome(player) {
    if (row('MapCfg', player.place.map)?.canFlyOut === 0) throw new Refusal('e_map_fly')
    travel(player, entrance(home))
  },
  M_RandomFly(player) {
    const { region, game } = player
    const map = row('MapCfg', player.place.map)
    if (!region || map?.canfly === 0 || map?.useRandomFu === 1) throw new Refusal('e_map_random')
    const any = (size: number) => Math.floor(game.settings.random() * size)
    travel(player, { map: region.map, x: any(region.grid.cols), y: any(region.grid.rows) })
  },
  M_StudySkill: study,
}

/** Effects that would be lost on somebody who lacks nothing. */
const idle: Record<string, (player: Player) => boolean> = {
  M_AddHp: ({ hp, force }) => hp >= force.maxHp,
  M_AddMp: ({ mp, force }) => mp >= force.maxMp,
}

const MAGIC_POTION = '290101'

export default feature({
  requests: {
    [ProtoId.C_502](player, { intValue: container, intValue2: slot, strValue: realId }) {
      use(player, owned(player, container, slot, realId))
      return null
    },
  },

  /** Drinks for magic by itself, as the player chose; for life the client does. */
  turn(player) {
    const { role, force, mp, isDead } = player
    const chosen = (key: string, usual: number) =>
      role.hangUp?.items.find(item => item.strValue === key)?.intValue ?? usual
    if (isDead || mp * 100 >= force.maxMp * chosen('useMpDrugVPT', 60) || !chosen('autoUseMpDrug', 1)) return
    const potion = role.items?.find(item => item.id === MAGIC_POTION && item.currentIndexX === BAG)
    if (potion && (player.ready.get('mp') ?? 0) <= player.game.now()) use(player, potion)
  },
})

function use(player: Player, item: Item): void {
  const {
    useAttr = [],
    useAttrPars = [],
    useCD = item.id,
    useCDPars = 0,
    needLv = 0,
  } = row('ItemCfg', item.id) ?? {}
  const now = player.game.now()
  if (!useAttr.some(name => Object.hasOwn(effects, name))) throw new Refusal('e_item_use')
  if (player.isDead) throw new Refusal('e_dead')
  if (needLv > player.lv) throw new Refusal('e_level')
  if ((player.ready.get(useCD) ?? 0) > now) throw new Refusal('e_cd')
  if (useAttr.every(name => idle[name]?.(player))) throw new Refusal('e_full')
  for (const [i, name] of useAttr.entries()) effects[name]?.(player, Number(useAttrPars[i] ?? 0))
  player.ready.set(useCD, now + useCDPars)
  spend(player, item)
}
