// The things that players find for the tasks of the story.
import { rows } from '../rows'
import { finds } from '../story/finds'
import { collectable } from './CollectCfg'

export default rows(
  'CollectCfg',
  { references: { mapId: 'MapCfg' } },
  Object.values(finds).map(({ id, map, name, figure }) =>
    collectable({ on: map, id, name, resId: figure, time: 2_000 }),
  ),
)
