// Effects at fixed places of a map, such as the light of a gate.
import { rows } from '../rows'

/** The effect of a gate's light. */
export const GATE = 51

export default rows('MapEffectCfg', { references: { mapId: 'MapCfg' } }, [
  { id: '1', mapId: 'm1011', effPos: ['60', '118'], effectId: GATE },
  { id: '3', mapId: 'm3011', effPos: ['30', '57'], effectId: GATE },
])
