import { DataManager } from '../../config/DataManager'
import { CmdUtils } from '../../core/CmdUtils'
import { feature } from '../../core/feature'
import { fill } from '../../engine/needs'
import { taskManager } from '../../needs/taskManager'
import { showNpcFun } from './npcFunctions'

export default feature({
  fills: [
    fill(taskManager, {
      checkNpcTask(id, extra) {
        const npc = DataManager.getData('NpcCfg', id)
        if (npc) showNpcFun(npc, extra)
      },
    }),
  ],
  commands: {
    /** Tasks write their links as a word before the command. */
    task: ([, ...command]) => CmdUtils.doCmd(command),
  },
})
