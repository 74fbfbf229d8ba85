// Tasks send people far. Nobody has to walk through lands that he knows: beyond the next gate he is taken there.
import { nextGate } from '../../combat/auto/routes'
import { DataManager } from '../../config/DataManager'
import { CmdUtils, type Command } from '../../core/CmdUtils'
import { GameAPI } from '../../core/GameAPI'
import { MapManager } from '../../world/map/MapManager'

type Id = string | number

/** The map to which a way leads: `["npc", id]`, `["collect", id, map, x, y]`, or the map right after the word. */
function goalOf([word, first, second]: Command): string {
  if (word === 'npc') return DataManager.getData('NpcCfg', first as Id)?.mapId ?? ''
  return String(word === 'collect' ? second : first)
}

function fly(way: Command, map: string): boolean {
  const [word, id] = way
  const world = MapManager.getInstance()
  if (word === 'npc') return world.fly2Npc(id as Id, null, false)
  const { transferId } = DataManager.getData('MapCfg', map) ?? {}
  return transferId ? world.flyByTransfer(transferId, { cmd: 'travel', pars: way }, false) : false
}

/** `["travel", way]`: the same as the way itself, but faster. */
export function travel([, way]: Command): void {
  const map = goalOf(way as Command)
  const isFar = map !== GameAPI.curMapId && nextGate(GameAPI.curMapId, map)?.targetId !== map
  if (!isFar || !fly(way as Command, map)) CmdUtils.doCmd(way as Command)
}
