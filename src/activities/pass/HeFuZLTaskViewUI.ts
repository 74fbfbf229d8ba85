import { PassPage } from './PassPage'
import PassTasks from './PassTasks'
import { passAfterMerge } from './passes'

/** The page with the tasks that give experience for the battle pass after a merge. */
export default class HeFuZLTaskView extends PassPage {
  protected readonly pass = passAfterMerge
  readonly body = this.part('body', PassTasks)
}
