import './gate.css'
import './vista.css'
import { stage } from '../../engine/page/stage'

const PETALS = 16
/** Ms in which the map fades in. The same duration is in `main.css`. */
const FADE = 800

let el: HTMLElement | null = null

function make(): HTMLElement {
  const root = document.createElement('div')
  root.className = 'vista'
  for (const layer of ['land', 'court', 'clouds far', 'clouds', 'petals', 'shade', 'name']) {
    const part = document.createElement(layer === 'name' ? 'h1' : 'i')
    part.className = layer
    root.append(part)
    if (layer === 'name') part.textContent = '玉境'
    if (layer !== 'petals') continue
    for (let i = 0; i < PETALS; i++) {
      const petal = document.createElement('b')
      // spreads the petals evenly, and in the same way each time
      petal.style.setProperty('--x', String((i * 61.8) % 118))
      petal.style.setProperty('--t', String(11 + ((i * 7) % 9)))
      part.append(petal)
    }
  }
  return root
}

/** The animated landscape behind all scenes before the world. Each scene shows it from closer by. */
export const vista = {
  /** Shows the landscape as it looks from a scene, which is given by its name. */
  showFrom(from: string): void {
    if (!el) {
      el = make()
      stage.el?.prepend(el)
      stage.el?.classList.add('before-world')
      stage.isMapCovered = true
    }
    el.dataset.from = from
  },

  /** Removes it while the world fades in. */
  end(): void {
    const ended = el
    el = null
    stage.el?.classList.remove('before-world')
    stage.isMapCovered = false
    // an animation that changes nothing: it only waits until the map covers the landscape
    ended?.animate({ opacity: [1, 1] }, FADE).finished.finally(() => ended.remove())
  },
}
