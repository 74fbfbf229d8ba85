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

/** A switch in the settings window, with its caption and the player's setting. */
export interface Choice {
  readonly label: string
  readonly key: string
  /** The window of the feature to which the switch belongs. If it doesn't exist, the switch is hidden. */
  readonly panel?: PANEL_ID
  /** The skill to which the switch belongs. If it doesn't exist, the switch is hidden. */
  readonly skill?: number
  /** Whether the game has anything to which the switch applies. */
  readonly exists?: () => boolean
}

/** Whether a switch is shown. */
const isOffered = ({ panel, skill, exists }: Choice): boolean =>
  (!panel || hasWindow(panel)) &&
  (!skill || skillManager.getSkillCfgByPrefix(skill) !== undefined) &&
  exists?.() !== false

/** A row with a switch. */
export class ChoiceRow<C extends Choice = Choice> extends Row<C> {
  readonly lb = this.label('lb')
  readonly box = widget(this.node, Toggle)

  show({ label, key }: C): void {
    this.lb.text = label
    this.box.isChecked = isOn(key)
  }
}

/** Whether a switch is on. `defaultValue` counts if it was never set. */
export const isOn = (key: string, defaultValue = 0): boolean =>
  UserConfigManager.getConfigVal<number>(key, defaultValue) === 1

/**
 * Base class of the settings window's pages. Changes take effect immediately, and changes from elsewhere are shown
 * immediately.
 */
export abstract class SettingsPage extends UIBase {
  /** The switches of the page, by their setting. */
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

  /** Changes a setting to a value. It takes effect immediately, and is saved when the page closes. */
  protected change(key: string, value: number): void {
    this.#isChanged = true
    UserConfigManager.setConfig(key, value)
  }

  /** Makes a row for each switch. `onSwitch` is called when the player clicks one. */
  protected showChoices<C extends Choice>(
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

  /** Shows a setting by a toggle, from now on also when it changes elsewhere. `defaultValue` counts if it was never set. */
  protected bind(key: string, toggle: Toggle, defaultValue = 0): void {
    this.switches.set(key, toggle)
    toggle.isChecked = isOn(key, defaultValue)
  }

  /** Turns a setting on or off: it becomes 1 or 0. */
  protected switchTo(key: string, on: boolean): void {
    this.change(key, on ? 1 : 0)
  }
}
