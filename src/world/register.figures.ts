import { binManager } from '../core/needs'
import { RemoveLoadUtils } from '../core/RemoveLoadUtils'
import { assets } from '../engine/assets'
import { fill } from '../engine/needs'
import { effects } from '../ui/needs'
import { BinManager } from './BinManager'
import { ModelType } from './CritterConst'

fill(binManager, {
  loadBinConfig: (layer, bytes) => BinManager.getInstance().loadBinConfig(layer, bytes),
  loadActionOrder: bytes => BinManager.getInstance().loadActionOrder(bytes),
})

fill(effects, {
  async load(id) {
    const model = BinManager.getInstance().getModel(ModelType.Effect, id)
    const action = model?.actions[0]
    const frames = action?.dirs[0]
    if (!action || !frames?.length) return null
    const sheet = (await assets.picture(RemoveLoadUtils.root + action.sheet)).hold()
    return {
      sheet,
      frames,
      frameTime: model?.frameTime ?? 100,
      glow: model?.glow ?? false,
      release: () => sheet.release(),
    }
  },
})
