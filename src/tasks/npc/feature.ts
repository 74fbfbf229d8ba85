// What comes of a talk with a townsperson.
import { CmdUtils } from '../../core/CmdUtils'
import { feature } from '../../core/feature'
import { fill } from '../../engine/needs'
import { taskManager } from '../../needs/taskManager'
import { checkNpcTask, npcMark } from './npcFunctions'

export default feature({
  fills: [fill(taskManager, { checkNpcTask, npcMark })],
  commands: {
    /** Tasks write their links as a word before the command. */
    task: ([, ...command]) => CmdUtils.doCmd(command),
  },
})
