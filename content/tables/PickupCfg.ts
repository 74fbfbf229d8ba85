// The categories of items in the pick-up settings (拾取设置).
import { rows } from '../rows'
import { CATEGORY } from './ItemCfg'

export default rows('PickupCfg', { key: ['classify'] }, [
  { classify: CATEGORY.weaponsAndClothes, name: '武器衣服' },
  { classify: CATEGORY.otherGear, name: '首饰护具' },
  { classify: CATEGORY.currency, name: '货币' },
  { classify: CATEGORY.medicine, name: '药品' },
  { classify: CATEGORY.material, name: '材料' },
  { classify: CATEGORY.treasure, name: '宝物' },
])
