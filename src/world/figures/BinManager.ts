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

/** Tells which layer of a figure is drawn at a depth, 0 being furthest back. */
export class FrameOrder {
  readonly #table: LayerOrder
  readonly #orders = new Map<number, readonly ModelType[]>()

  constructor(table: LayerOrder) {
    this.#table = table
  }

  getValue(action: ActionType, dir: DIR, slot: number): ModelType {
    const key = action * 8 + dir
    let order = this.#orders.get(key)
    if (!order) {
      const actions = this.#table[action] ?? this.#table[ActionType.Stand]
      const named = (actions?.[dir] ?? []).map(name => layerOf[name])
      const others = [...Array(ModelType.Max).keys()].filter(layer => !named.includes(layer))
      order = [...named, ...others]
      this.#orders.set(key, order)
    }
    return order[slot] ?? slot
  }
}

/** Stand in for bodies that nobody has drawn: a man, a woman, and for all that isn't human a goblin. */
const standIn = (id: string): string =>
  /^24\d\d$/.test(id) ? '2400' : /^25\d\d$/.test(id) ? '2500' : '601102'

/** What all models are made of. A model is only unpacked when it is first asked for. */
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

  /** There is one table; every index gives it. */
  getFrameZOrder(_index = 0): FrameOrder | null {
    return this.#order
  }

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
   * Windows show a model large under its id with a 9 in front. One that isn't drawn large is shown as it is on
   * the map.
   */
  #replace(layer: ModelType, id: string): ModelFrames | null {
    const small = id.startsWith('9') ? id.slice(1) : ''
    for (const other of small ? layers : []) {
      const model = this.#unpack(other, small)
      if (model) return layer === ModelType.Effect ? asEffect(model) : model
    }
    if (!this.#packs.has(layer) || Number(id) <= 0) return null
    MyLog.log(`nobody has drawn ${CritterConst.Model_Path[layer]}${id}`)
    return layer === ModelType.Cloth ? this.#unpack(layer, standIn(id)) : null
  }
}

/** A figure that stands and looks at the player. */
function asEffect(model: ModelFrames): ModelFrames {
  const stand = model.actions[ActionType.Stand]
  const front = stand?.dirs[DIR.DIR_DOWN] ?? []
  return { ...model, actions: stand ? { 0: { ...stand, dirs: [front] } } : {}, frameTime: 1000 / 6 }
}
