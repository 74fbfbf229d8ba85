import { UIBase } from '../../ui/panels/UIBase'
import { superPass } from './books'
import PassTasks from './PassTasks'

export default class SuperZLTaskView extends UIBase {
  readonly body = this.part('body', PassTasks)

  override refresh(): void {
    this.body.open(superPass)
  }
  override draw(): void {
    this.body.draw(false)
  }
}
