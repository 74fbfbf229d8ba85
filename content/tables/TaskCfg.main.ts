// The main story (主线任务). Its chapters are in `content/story/`, where each person has a voice of his own.
import { rows } from '../rows'
import { first } from '../story/first'
import { second } from '../story/second'
import { mainTasks, taskAt } from '../story/tell'
import { third } from '../story/third'

const story = [...first, ...second, ...third]
export const mainLine = mainTasks(story)
export const mainTaskAt = (level: number): string | undefined => taskAt(level, story)

export default rows('TaskCfg', { references: { relayNpcId: 'NpcCfg', after: 'TaskCfg' } }, mainLine)
