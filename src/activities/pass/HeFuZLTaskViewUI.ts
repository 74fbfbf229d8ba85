import { mergedPass } from './books'
import { PassPage } from './PassPage'
import PassTasks from './PassTasks'

export default class HeFuZLTaskView extends PassPage {
  protected readonly book = mergedPass
  readonly body = this.part('body', PassTasks)
}
