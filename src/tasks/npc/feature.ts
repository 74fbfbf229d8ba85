// What comes of a talk with a townsperson.
import { CmdUtils } from '../../core/CmdUtils'
import { feature } from '../../core/feature'
import { MyLog } from '../../core/MyLog'
import { fill } from '../../engine/needs'
import { prefabs } from '../../engine/page/prefabs'
import { taskManager } from '../../needs/taskManager'
import { checkNpcTask, npcMark } from './npcFunctions'

export default feature({
  fills: [fill(taskManager, { checkNpcTask, npcMark })],
  // the story doesn't wait for its window
  entered: () => void prefabs.load('task/TaskPanelUI').catch(MyLog.error),
  commands: {
    /** Tasks write their links as a word before the command. */
    task: ([, ...command]) => CmdUtils.doCmd(command),
  },
})
