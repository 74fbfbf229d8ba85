import { ComponentBase } from '../../ui/panels/UIBase'

/** The head of a `TrackPanel`: the title, and the button for leaving. */
export default class TrackHead extends ComponentBase {
  static override readonly className: string = 'TrackHead'
}
