// The two envoys of the trial tower (天关), who stand at its gate in town.
import { rows } from '../rows'
import { envoy, keeper, npc } from './NpcCfg'

export default rows('NpcCfg', { references: { mapId: 'MapCfg', npcFun: 'NpcFunCfg' } }, [
  npc('m1011051', '天关使者·玄机', envoy, 63, 60, 'f_talk', { title: '勇闯天关' }),
  // the client knows this id, which doesn't begin with that of the map
  { ...npc('1001005', '守关人', keeper, 57, 60, 'f_talk', { title: '勇闯天关' }), mapId: 'm1011' },
])
