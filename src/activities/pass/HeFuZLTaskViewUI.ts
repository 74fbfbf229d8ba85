import { passAfterMerge } from './books'
import { PassPage } from './PassPage'
import PassTasks from './PassTasks'

export default class HeFuZLTaskView extends PassPage {
  protected readonly book = passAfterMerge
  readonly body = this.part('body', PassTasks)
}
