import { rows } from '../rows'

export default rows('MapMiniCfg', { points: { mapId: 'MapCfg', monsterId: ['MonsterCfg', 'CollectCfg'] } }, [
  { id: '1', mapId: 'm1021', monsterId: '102201', pos: [[110, 125]], color: '#ff9600', bossNameGray: 1 },
  { id: '2', mapId: 'm3011', monsterId: '301201', pos: [[30, 14]], color: '#ff9600', bossNameGray: 1 },
])
