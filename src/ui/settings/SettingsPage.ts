import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { Toggle } from '../../engine/page/Toggle'
import { Row, widget } from '../../engine/page/View'
import { skillManager } from '../../needs/skillManager'
import type { PANEL_ID } from '../panels/PANEL_ID'
import { UIBase } from '../panels/UIBase'
import { hasWindow } from '../panels/windows'
import type { ListComp } from '../widgets/ListComp'
import './choices.css'

/** A switch of the settings window: its caption, and the player's setting behind it. */
export interface Choice {
  readonly label: string
  readonly key: string
  /** The window that brings what is switched: until it is built there is nothing to switch. */
  readonly from?: PANEL_ID
  /** The skill that is switched, which may be still to come. */
  readonly skill?: number
  /** Whether the game has any of what is switched. */
  readonly isThere?: () => boolean
  /** What it means to have it off, and on, where the caption leaves that open. */
  readonly says?: readonly [off: string, on: string]
}

const isOffered = ({ from, skill, isThere }: Choice): boolean =>
  (!from || hasWindow(from)) &&
  (!skill || skillManager.getSkillCfgByPrefix(skill) !== undefined) &&
  isThere?.() !== false

export class ChoiceRow<C extends Choice = Choice> extends Row<C> {
  readonly lb = this.label('lb')
  readonly box = widget(this.node, Toggle)

  show({ label, key }: C): void {
    this.lb.text = label
    this.box.isChecked = isOn(key)
  }
}

export const isOn = (key: string, usually = 0): boolean =>
  UserConfigManager.getConfigVal<number>(key, usually) === 1

/** Base of the settings window's pages: what the player changes holds at once, and what others change shows at once. */
export abstract class SettingsPage extends UIBase {
  /** The switches of the page by their setting. */
  protected readonly switches = new Map<string, Toggle>()
  #isChanged = false

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.SET_CHANGE, (key, value) => {
      const toggle = this.switches.get(key)
      if (toggle) toggle.isChecked = value === 1
    })
  }

  override onDisable(): void {
    if (!this.#isChanged) return
    this.#isChanged = false
    UserConfigManager.save()
  }

  protected change(key: string, value: number): void {
    this.#isChanged = true
    UserConfigManager.setConfig(key, value)
  }

  /** Makes a row for each choice; `onSwitch` hears of the player's clicks. */
  protected offer<C extends Choice>(
    list: ListComp<C, ChoiceRow<C>>,
    choices: readonly C[],
    onSwitch: (row: ChoiceRow<C>) => void,
  ): void {
    list.data = choices.filter(isOffered)
    for (const row of list.rows) {
      this.switches.set(row.data.key, row.box)
      row.box.onChange(() => onSwitch(row))
    }
  }

  protected bind(key: string, toggle: Toggle, usually = 0): void {
    this.switches.set(key, toggle)
    toggle.isChecked = isOn(key, usually)
  }

  protected switchTo(key: string, on: boolean): void {
    this.change(key, on ? 1 : 0)
  }
}
