import { RedPointComp } from '../../hud/redpoints/RedPointComp'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'

/** The tab of `FriendPanel` that lists the friends. */
const FRIENDS_TAB = 1

/** The window with the pages of mails, friends and the team. */
export default class SocialPanel extends TabPanel {
  static override readonly className: string = 'SocialPanel'

  readonly pages = [
    { title: '邮 件', view: PANEL_ID.MailPanel },
    { title: '好 友', view: PANEL_ID.FriendPanel, system: 'so_haoyou' },
    { title: '组 队', view: PANEL_ID.TeamPanel, system: 'so_zudui' },
  ]
  /** The red dots of the tabs. The HTML names what each one shows, so they need no further code. */
  readonly dots = ['t0', 't1', 't2'].map(tab => this.part(`tab/${tab}`, RedPointComp))

  /** The tab with which `FriendPanel` opens. The other pages take no parameters. */
  protected override paramsOf(): unknown {
    return FRIENDS_TAB
  }
}
