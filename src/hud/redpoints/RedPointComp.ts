import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { features } from '../../core/features'
import { redPointManager } from '../../needs/redPointManager'
import { ComponentBase } from '../../ui/panels/UIBase'
import { RedPointId } from './RedPointId'

enum RedPointCheckType {
  NO_CHECK = 0,
  CHECK = 1,
}

/** Dots that exist once per activity. */
const perActivity: readonly RedPointId[] = [RedPointId.huodong, RedPointId.meirizanzhu]

/**
 * Shows its child `redNode` while one of its dots is lit. The HTML names the dots: `data-red-point-id-list="mail
 * friend"`. With `data-check-type="1"` they are checked as soon as the component loads.
 */
export class RedPointComp extends ComponentBase {
  static override readonly className: string = 'RedPointComp'

  checkType: RedPointCheckType = Number(this.node.settings.checkType ?? RedPointCheckType.NO_CHECK)
  redPointIdList: RedPointId[] = idsNamed(this.node.settings.redPointIdList)
  readonly redNode = this.child('redNode')
  /** The state of the dots that this component shows. */
  readonly statusMap = new Map<RedPointId, boolean>()
  /** The activity to which the dots belong, if they exist once per activity. */
  mainId = ''
  /** Whether the component has begun to listen to changes of dots. */
  isAddEvent = false
  /** The system whose dots are still loading. */
  #system = ''

  override onLoad(): void {
    super.onLoad()
    // a hidden component loads late, and may have got its dots before
    if (this.isAddEvent) return
    this.setRedPointIdList(this.redPointIdList)
    if (this.checkType === RedPointCheckType.CHECK) this.forceRefreshList()
  }
  override onEnable(): void {
    this.#check(this.mainId)
  }

  /** Sets the dots to show. `forceRefreshList` checks which of them are lit already. */
  setRedPointIdList(ids: readonly RedPointId[]): void {
    // copied, since callers use their lists for other components too
    this.redPointIdList = [...ids]
    this.#system = ''
    this.#reset()
    if (this.isAddEvent) return
    this.isAddEvent = true
    this.own(EventUtils.instance.on(EventType.RED_POINT_CHANGE, this.handlerRedPoint, this))
  }
  /** Shows the dots of a system's button, including those of features that are still loading. */
  followSystem(system: string): void {
    this.setRedPointIdList([])
    this.#system = system
    features.whenLoaded(() => {
      if (!this.isValid || this.#system !== system) return
      this.setRedPointIdList(redPointManager.dotsOf(system))
      this.forceRefreshList()
    })
  }
  /** Adds further dots, without changing those that are lit. */
  watchAlso(ids: readonly RedPointId[]): void {
    for (const id of ids) {
      if (this.statusMap.has(id)) continue
      this.redPointIdList.push(id)
      this.statusMap.set(id, false)
    }
  }
  /** Shows the dots of one activity, on its button or tab. */
  setHuodongMain(ids: readonly RedPointId[], mainId: string): void {
    this.mainId = mainId
    this.setRedPointIdList(ids)
    this.refreshHuodong()
  }

  #reset(): void {
    this.redNode.active = false
    this.statusMap.clear()
    for (const id of this.redPointIdList) this.statusMap.set(id, false)
  }

  /** Checks the dots of the activity that `setHuodongMain` has set. */
  refreshHuodong(): void {
    this.#check(this.mainId)
  }
  /** Checks all dots. Those that belong to an activity need `refreshHuodong` instead. */
  forceRefreshList(): void {
    this.#check('')
  }
  #check(mainId: string): void {
    // the answer may arrive at once and change the list
    for (const id of [...this.redPointIdList])
      if (mainId) redPointManager.checkRedPointById(id, { mainId })
      else redPointManager.checkRedPointById(id)
  }

  clear(): void {
    this.redPointIdList = []
    this.#system = ''
    this.#reset()
  }
  /** Shows the dot until a check gives another result. */
  forcedShow(): void {
    this.redNode.active = true
  }
  forcedHide(): void {
    this.redNode.active = false
  }

  handlerRedPoint({ id, isShow, param }: { id: number | string; isShow: boolean; param?: string }): void {
    const dot = Number(id)
    if (!this.statusMap.has(dot)) return
    const isOfActivity = this.redPointIdList.some(each => perActivity.includes(each))
    const isOfThisActivity = Boolean(param) && param === this.mainId
    if (!isOfActivity || isOfThisActivity) this.statusMap.set(dot, isShow)
    this.redNode.active = [...this.statusMap.values()].includes(true)
  }
}

function idsNamed(names: string | undefined): RedPointId[] {
  if (!names) return [RedPointId.Default]
  return names.split(' ').map(name => {
    const id = RedPointId[name as keyof typeof RedPointId]
    if (id === undefined) throw new Error(`there is no red dot "${name}"`)
    return id
  })
}
