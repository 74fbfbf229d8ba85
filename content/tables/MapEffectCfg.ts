import { rows } from '../rows'

/** The light of a gate. */
const gate = 51

export default rows('MapEffectCfg', { points: { mapId: 'MapCfg' } }, [
  { id: '1', mapId: 'm1011', effPos: ['60', '118'], effectId: gate },
  { id: '2', mapId: 'm1021', effPos: ['69', '4'], effectId: gate },
  { id: '3', mapId: 'm3011', effPos: ['30', '57'], effectId: gate },
])
