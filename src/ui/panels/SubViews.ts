import { MyLog } from '../../core/MyLog'
import { faults, guard } from '../../engine/faults'
import type { Node } from '../../engine/Node'
import { mark } from '../../engine/page/PageSkin'
import { prefabs } from '../../engine/page/prefabs'
import { tellWhy } from './tellWhy'
import type { UIBase } from './UIBase'
import { prefabOf } from './windows'

/** One node under which one view at a time is shown. */
interface Place {
  readonly parent: Node
  wanted: string
  readonly built: Map<string, UIBase>
}

type Callback = (shown: { view: UIBase }) => void

/** The pages and trackers of one owner. */
export class SubViews {
  readonly #places = new Map<Node, Place>()

  async show(viewId: string, parent: Node, pars?: unknown, callback?: Callback): Promise<void> {
    let place = this.#places.get(parent)
    if (!place) {
      place = { parent, wanted: '', built: new Map() }
      this.#places.set(parent, place)
    }
    place.wanted = viewId
    // a page that loads late must not appear over a newer one
    const isWanted = () => place.wanted === viewId && parent.isValid
    try {
      const path = this.#pathOf(viewId)
      if (path && !prefabs.get(path)) {
        // the page before would pass for this one
        this.#turnTo(place)
        mark(parent, 'loading')
        await prefabs.load(path).finally(() => mark(parent, 'loading', false))
      }
      if (!isWanted()) return
      const view = this.#take(place, viewId)
      if (view) {
        this.#appear(place, view, pars, callback)
        return
      }
      MyLog.log(`there is no view ${viewId} yet`)
    } catch (error) {
      faults.report(error)
      if (isWanted()) void tellWhy()
    }
    if (isWanted()) this.#turnTo(place)
  }

  #pathOf(viewId: string): string | null {
    return prefabOf(viewId) ?? null
  }

  /** The view that was built before, or a new one if its prefab is there already. */
  #take(place: Place, viewId: string): UIBase | null {
    const ready = place.built.get(viewId)
    if (ready?.isValid) return ready
    const node = prefabs.get(this.#pathOf(viewId) ?? '')?.make()
    if (!node) return null
    const view = node.getComponent('UIBase') as UIBase | null
    if (!view) throw new Error(`${viewId} has no view that extends UIBase`)
    place.built.set(viewId, view)
    place.parent.addChild(node)
    return view
  }

  /** Without a view the place is empty. */
  #turnTo(place: Place, view?: UIBase): void {
    for (const other of place.built.values()) other.node.active = other === view
  }

  #appear(place: Place, view: UIBase, pars: unknown, callback: Callback | undefined): void {
    this.#turnTo(place, view)
    guard(() => view.refresh(pars))
    guard(() => callback?.({ view }))
  }

  renew(): void {
    for (const { built, wanted } of this.#places.values()) {
      const view = built.get(wanted)
      if (view?.isValid && view.node.running) view.renew()
    }
  }

  tellClosing(): void {
    for (const { built } of this.#places.values())
      for (const view of built.values()) if (view.isValid) view.tellClosing()
  }

  hide(viewId: string): void {
    for (const place of this.#places.values()) {
      if (place.wanted === viewId) place.wanted = ''
      const view = place.built.get(viewId)
      place.built.delete(viewId)
      if (view?.isValid) view.dispose()
    }
  }
}
