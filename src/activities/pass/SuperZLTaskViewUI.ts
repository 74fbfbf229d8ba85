import { PassPage } from './PassPage'
import PassTasks from './PassTasks'
import { openingPass } from './passes'

/** The page with the tasks that give experience for the battle pass of a new server. */
export default class SuperZLTaskView extends PassPage {
  protected readonly pass = openingPass
  readonly body = this.part('body', PassTasks)
}
