// The category of set pieces in the pick-up settings (拾取设置).
import { rows } from '../rows'

export default rows('PickupCfg', { key: ['classify'] }, [{ classify: 3, name: '套装' }])
