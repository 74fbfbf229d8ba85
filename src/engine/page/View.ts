import { Component, type ComponentClass } from '../Component'
import type { Node } from '../Node'
import { bindGestures, type Touch } from '../touch'
import { Button } from './Button'
import { Digits } from './Digits'
import { EditBox } from './EditBox'
import { Label } from './Label'
import { List } from './List'
import { mark } from './PageSkin'
import { Progress } from './Progress'
import { RichLabel } from './RichLabel'
import { ScrollView } from './ScrollView'
import { Slider } from './Slider'
import { Sprite } from './Sprite'
import { Toggle } from './Toggle'

/** The node's component of a type. It is added if there is none. */
export function widget<C extends Component>(node: Node, type: ComponentClass<C>): C {
  return node.getComponent(type) ?? node.addComponent(type)
}

/**
 * Base class of windows, pages and rows. Its fields are the parts of its HTML, found by name: `readonly from =
 * this.label('from')`. A path has one name per level: "hero/power".
 */
export class View extends Component {
  /** Identifies the clicks that this view adds (see `bindGestures`). */
  readonly #clicks = {}

  /** The node of a part. If there is none, the error lists the existing parts. */
  protected child(path: string, type = 'node'): Node {
    const node = this.node.find(path)
    if (node) return node
    const name = path.slice(path.lastIndexOf('/') + 1)
    const deeper = descendants(this.node).filter(n => n.name === name)
    const existing = (deeper.length ? deeper : this.node.children).map(n => pathBelow(this.node, n))
    throw new Error(
      `${this.node.path}: no part "${path}" (${type}); there is ${existing.join(', ') || 'none'}`,
    )
  }

  /** The component of a part. It is added if the part has none of this type. */
  protected part<C extends Component>(path: string, type: ComponentClass<C>): C {
    return widget(this.child(path, type.name), type)
  }

  protected label(path: string): Label {
    return this.part(path, Label)
  }
  /** A number in a picture font, for values that change often or stand out. */
  protected digits(path: string): Digits {
    return this.part(path, Digits)
  }
  protected rich(path: string, onLink?: (parameter: string) => void): RichLabel {
    const rich = this.part(path, RichLabel)
    if (onLink) rich.onLink(onLink)
    return rich
  }
  protected sprite(path: string): Sprite {
    return this.part(path, Sprite)
  }
  protected button(path: string, onClick?: (touch: Touch) => void): Button {
    const button = this.part(path, Button)
    if (onClick) button.onClick(onClick)
    return button
  }
  protected toggle(path: string, onChange?: (on: boolean) => void): Toggle {
    const toggle = this.part(path, Toggle)
    if (onChange) toggle.onChange(onChange)
    return toggle
  }
  protected slider(path: string, onChange?: (value: number) => void): Slider {
    const slider = this.part(path, Slider)
    if (onChange) slider.onChange(onChange)
    return slider
  }
  protected edit(path: string, onChange?: (text: string) => void): EditBox {
    const box = this.part(path, EditBox)
    if (onChange) box.onChange(onChange)
    return box
  }
  protected progress(path: string): Progress {
    return this.part(path, Progress)
  }
  protected scroll(path: string): ScrollView {
    return this.part(path, ScrollView)
  }
  /** A list whose rows are made from the `<template>` inside the part. Set its entries by `rows.data = mails`. */
  protected list<T, R extends Row<T>>(path: string, row: ComponentClass<R & Row<T>>): List<T, R> {
    const list = this.part(path, List) as unknown as List<T, R>
    list.rowType = row
    return list
  }

  /** Adds a click to any part, or to the whole view if the path is empty. */
  protected click(path: string, handler: (touch: Touch) => void): void {
    bindGestures(path ? this.child(path) : this.node, { click: handler }, this.#clicks)
  }

  /** Adds or removes a class of the theme on the view's element. */
  protected mark(name: string, on = true): void {
    mark(this.node, name, on)
  }
}

/** The view of one entry of a list. `data` and `index` are set before `show` is called. */
export abstract class Row<T> extends View {
  data!: T
  index = -1
  abstract show(data: T, index: number): void
}

function descendants(node: Node): Node[] {
  return node.children.flatMap(n => [n, ...descendants(n)])
}

function pathBelow(top: Node, node: Node): string {
  return node.path.slice(top.path.length + 1)
}
