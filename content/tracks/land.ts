// The lands of gods and demons (神魔大陆).
import { track } from '../track'

export default track({
  system: 'so_veredi1',
  steps: 20,
  material: { id: '261131', name: '神魔精血', icon: 'drop', quality: 5 },
  use: '踏上下一座神魔大陆',
})
