// The category of set pieces in the pick-up settings (拾取设置).
import { rows } from '../rows'
import { CATEGORY } from './ItemCfg'

export default rows('PickupCfg', { key: ['classify'] }, [{ classify: CATEGORY.setPieces, name: '套装' }])
