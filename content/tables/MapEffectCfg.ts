import { rows } from '../rows'

/** The light of a gate. */
export const GATE = 51

export default rows('MapEffectCfg', { references: { mapId: 'MapCfg' } }, [
  { id: '1', mapId: 'm1011', effPos: ['60', '118'], effectId: GATE },
  { id: '3', mapId: 'm3011', effPos: ['30', '57'], effectId: GATE },
])
