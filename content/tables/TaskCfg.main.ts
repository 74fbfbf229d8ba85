// The main line. The chapters stand in `content/story/`: each of the people has a voice of their own.
import { rows } from '../rows'
import { first } from '../story/first'
import { second } from '../story/second'
import { line } from '../story/tell'
import { third } from '../story/third'

export const mainLine = line([...first, ...second, ...third])

export default rows('TaskCfg', { points: { relayNpcId: 'NpcCfg', after: 'TaskCfg' } }, mainLine)
