import { IMG_URL_TYPE, RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { Row } from '../../engine/page/View'
import { RedPointComp } from '../../hud/redpoints/RedPointComp'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { SPONSORSHIP_DOT } from '../checks/sponsorship'
import type { ActivityRow } from '../pages/ActivityPage'

/** The tab of an activity in its hall. */
export default class ActivityTab extends Row<ActivityRow> {
  readonly txt = this.label('txt')
  readonly icon_left = this.sprite('icon_left')
  readonly redPoint = this.part('RedPointComp', RedPointComp)

  show({ id, activeName = '', iconLeft }: ActivityRow): void {
    this.txt.text = activeName
    this.icon_left.node.active = Boolean(iconLeft)
    if (iconLeft)
      void this.icon_left.load(RemoveLoadUtils.getImgUrl(iconLeft, '.png', IMG_URL_TYPE.KFHUIMG_NAME))
    // no row has this id at present: the sponsorship's tab has the usual dot, too
    const dot = id === SPONSORSHIP_DOT ? RedPointId.meirizanzhu : RedPointId.huodong
    this.redPoint.setHuodongMain([dot], id)
  }
}
