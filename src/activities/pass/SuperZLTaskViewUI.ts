import { openingPass } from './books'
import { PassPage } from './PassPage'
import PassTasks from './PassTasks'

export default class SuperZLTaskView extends PassPage {
  protected readonly book = openingPass
  readonly body = this.part('body', PassTasks)
}
