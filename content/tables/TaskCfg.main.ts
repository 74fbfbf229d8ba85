// The main line. The chapters stand in `content/story/`: each of the people has a voice of their own.
import { rows } from '../rows'
import { first } from '../story/first'
import { second } from '../story/second'
import { line, taskAt } from '../story/tell'
import { third } from '../story/third'

const story = [...first, ...second, ...third]
export const mainLine = line(story)
export const mainTaskAt = (level: number): string | undefined => taskAt(level, story)

export default rows('TaskCfg', { references: { relayNpcId: 'NpcCfg', after: 'TaskCfg' } }, mainLine)
