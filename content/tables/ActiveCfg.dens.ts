import { rows } from '../rows'

// The maps between the servers, their main city first. Who stands there is shown the way to the lands of the first god.
export default rows('ActiveCfg', { points: { mapId: 'MapCfg' } }, [
  { id: 'hd_kfboss', name: '跨服争霸', openType: 0, mapId: ['m201'], isHide: 1 },
])
