// The mirrors (神魔宝鉴), with their pictures.
import { mirrors } from '../cultivation/mirrors'
import { rows } from '../rows'

/** The light behind rare mirrors, by their type. */
const lights: Record<number, number> = { 4: 704, 5: 705 }

export default rows(
  'BaoJianTypeCfg',
  { references: { itemId: 'ItemCfg' } },
  mirrors.map(({ id, name, type, icon, effect }) => ({
    id,
    itemId: id,
    name,
    type,
    img_bg_small: icon,
    res_id_nv: effect,
    res_id_nan: effect,
    ...(lights[type] && { eff_bg_id: lights[type] }),
  })),
)
