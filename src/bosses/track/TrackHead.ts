import { ComponentBase } from '../../ui/panels/UIBase'

/** What a map's events are called, and the way out of them. */
export default class TrackHead extends ComponentBase {
  static override readonly className: string = 'TrackHead'
}
