import './gate.css'
import './vista.css'
import { stage } from '../../engine/page/stage'

const PETALS = 16
/** How long the map takes to appear, in ms; its styles say the same. */
const FADE = 800

let el: HTMLElement | null = null

function make(): HTMLElement {
  const made = document.createElement('div')
  made.className = 'vista'
  for (const layer of ['land', 'court', 'clouds far', 'clouds', 'petals', 'shade', 'name']) {
    const part = document.createElement(layer === 'name' ? 'h1' : 'i')
    part.className = layer
    made.append(part)
    if (layer === 'name') part.textContent = '玉境'
    if (layer !== 'petals') continue
    for (let i = 0; i < PETALS; i++) {
      const petal = document.createElement('b')
      // spread without a pattern, and the same each time
      petal.style.setProperty('--x', String((i * 61.8) % 118))
      petal.style.setProperty('--t', String(11 + ((i * 7) % 9)))
      part.append(petal)
    }
  }
  return made
}

/** The land behind the scenes before the world. It stays while they change, and each sees it from closer by. */
export const vista = {
  look(from: string): void {
    if (!el) {
      el = make()
      stage.el?.prepend(el)
      stage.el?.classList.add('before-world')
      stage.isMapCovered = true
    }
    el.dataset.from = from
  },

  /** Lets the world appear before it, and goes. */
  end(): void {
    const ended = el
    el = null
    stage.el?.classList.remove('before-world')
    stage.isMapCovered = false
    ended?.animate({ opacity: [1, 1] }, FADE).finished.finally(() => ended.remove())
  },
}
