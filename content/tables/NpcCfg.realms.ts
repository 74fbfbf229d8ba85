// The trader who exchanges the secret realm's points for honour (荣誉兑换).
import { broker } from '../bosses/secretRealms'
import { rows } from '../rows'
import { envoy, npc } from './NpcCfg'
import { HONOUR_TRADE } from './NpcFunCfg'

const [x, y] = broker.at

export default rows('NpcCfg', { references: { mapId: 'MapCfg', npcFun: 'NpcFunCfg' } }, [
  npc(broker.id, broker.name, envoy, x, y, HONOUR_TRADE, { title: '荣誉兑换' }),
])
