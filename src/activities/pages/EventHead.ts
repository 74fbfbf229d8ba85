import { ComponentBase } from '../../ui/panels/UIBase'

/** Whether a game of the schedule is open or when it will be, and its rules. */
export default class EventHead extends ComponentBase {
  static override readonly className: string = 'EventHead'
}
