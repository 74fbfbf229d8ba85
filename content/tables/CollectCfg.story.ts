// The things that players find for the tasks of the story.
import { rows } from '../rows'
import { finds } from '../story/finds'
import { thing } from './CollectCfg'

export default rows(
  'CollectCfg',
  { references: { mapId: 'MapCfg' } },
  Object.values(finds).map(({ id, map, name, figure }) => thing(map, id, name, figure, 2000, [])),
)
