import { MyLog } from '../../core/MyLog'
import { SingleClass } from '../../core/SingleClass'
import type { LayerName, LayerOrder, ModelFrames } from '../../engine/frames'
import { ActionType, CritterConst, DIR, ModelType } from './CritterConst'
import { type PackedModels, unpackModel } from './models'

const layerOf: Readonly<Record<LayerName, ModelType>> = {
  cloth: ModelType.Cloth,
  weapon: ModelType.Weapon,
  wing: ModelType.Wing,
  hat: ModelType.Hat,
  shield: ModelType.Shield,
}
const layers = Object.values(layerOf)

/** The order of a figure's layers from back to front, by action and direction. */
export class FrameOrder {
  readonly #table: LayerOrder
  readonly #orders = new Map<number, readonly ModelType[]>()

  constructor(table: LayerOrder) {
    this.#table = table
  }

  /** The layer at a place of the order; `slot` 0 is the one at the back. */
  getValue(action: ActionType, dir: DIR, slot: number): ModelType {
    const key = action * 8 + dir
    let order = this.#orders.get(key)
    if (!order) {
      const actions = this.#table[action] ?? this.#table[ActionType.Stand]
      const named = (actions?.[dir] ?? []).map(name => layerOf[name])
      const otherLayers = [...Array(ModelType.Max).keys()].filter(layer => !named.includes(layer))
      order = [...named, ...otherLayers]
      this.#orders.set(key, order)
    }
    return order[slot] ?? slot
  }
}

/** The body shown for a model that doesn't exist: a man (24..), a woman (25..), or a goblin for all other figures. */
function standIn(id: string): string {
  if (/^24\d\d$/.test(id)) return '2400'
  if (/^25\d\d$/.test(id)) return '2500'
  return '601102'
}

/** The frames of all models. A model is only unpacked when it is first needed. */
export class BinManager extends SingleClass {
  readonly #packs = new Map<ModelType, PackedModels>()
  readonly #models = new Map<string, ModelFrames | null>()
  #order: FrameOrder | null = null

  loadBinConfig(layer: ModelType, bytes: Uint8Array): void {
    this.#packs.set(layer, JSON.parse(new TextDecoder().decode(bytes)))
    this.#models.clear()
  }

  loadActionOrder(bytes: Uint8Array): void {
    this.#order = new FrameOrder(JSON.parse(new TextDecoder().decode(bytes)))
  }

  /** The order of layers. There is only one table, so the index makes no difference. */
  getFrameZOrder(_index = 0): FrameOrder | null {
    return this.#order
  }

  /** The frames of a model, or of the one that replaces it if it doesn't exist; null without either. */
  getModel(layer: ModelType, id: number | string): ModelFrames | null {
    const key = `${layer}/${id}`
    let model = this.#models.get(key)
    if (model === undefined) {
      model = this.#unpack(layer, `${id}`) ?? this.#replace(layer, `${id}`)
      this.#models.set(key, model)
    }
    return model
  }

  #unpack(layer: ModelType, id: string): ModelFrames | null {
    const packed = this.#packs.get(layer)?.[id]
    return packed ? unpackModel(packed) : null
  }

  /**
   * The model that replaces a missing one. The large model for windows has the same id with a 9 in front; if it doesn't
   * exist, windows show the one of the map.
   */
  #replace(layer: ModelType, id: string): ModelFrames | null {
    if (id.startsWith('9')) {
      // large models are effects, whatever they show, so the small one may be in any layer
      const small = layers.map(other => this.#unpack(other, id.slice(1))).find(Boolean)
      if (small) return layer === ModelType.Effect ? asEffect(small) : small
    }
    if (!this.#packs.has(layer) || Number(id) <= 0) return null
    MyLog.log(`nobody has drawn ${CritterConst.Model_Path[layer]}${id}`)
    return layer === ModelType.Cloth ? this.#unpack(layer, standIn(id)) : null
  }
}

/** Makes an effect out of a figure that stands and faces the viewer. It plays six frames a second, as on the map. */
function asEffect(model: ModelFrames): ModelFrames {
  const stand = model.actions[ActionType.Stand]
  const front = stand?.dirs[DIR.DIR_DOWN] ?? []
  return { ...model, actions: stand ? { 0: { ...stand, dirs: [front] } } : {}, frameTime: 1000 / 6 }
}
