import { UIBase } from '../../ui/panels/UIBase'
import { mergedPass } from './books'
import PassTasks from './PassTasks'

export default class HeFuZLTaskView extends UIBase {
  readonly body = this.part('body', PassTasks)

  override refresh(): void {
    this.body.open(mergedPass)
  }
  override draw(): void {
    this.body.draw(false)
  }
}
