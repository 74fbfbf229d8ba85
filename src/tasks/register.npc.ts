import { taskManager } from '../combat/needs'
import { DataManager } from '../config/DataManager'
import { fill } from '../engine/needs'
import { showNpcFun } from './npcFunctions'

fill(taskManager, {
  checkNpcTask(id, extra) {
    const npc = DataManager.getData('NpcCfg', id)
    if (npc) showNpcFun(npc, extra)
  },
})
