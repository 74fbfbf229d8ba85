// Talking to NPCs: handing in tasks, and opening their windows.
import { CmdUtils } from '../../core/CmdUtils'
import { feature } from '../../core/feature'
import { MyLog } from '../../core/MyLog'
import { fill } from '../../engine/needs'
import { prefabs } from '../../engine/page/prefabs'
import { taskManager } from '../../needs/taskManager'
import { checkNpcTask, npcMark } from './npcFunctions'

export default feature({
  fills: [fill(taskManager, { checkNpcTask, npcMark })],
  // loaded in advance, so that the player doesn't wait for it
  entered: () => void prefabs.load('task/TaskPanelUI').catch(MyLog.error),
  commands: {
    /** `["task", ...command]`: runs the command. Links of tasks have this form. */
    task: ([, ...command]) => CmdUtils.doCmd(command),
  },
})
