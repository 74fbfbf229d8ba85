import '../growth/looks.css'
import { COLOR_CONST, LEVLE_FORMAT } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { HtmlUtils } from '../../core/HtmlUtils'
import { MyUtils } from '../../core/MyUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { Row } from '../../engine/page/View'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import Emblem from '../growth/Emblem'
import GrowthBox from '../growth/GrowthBox'
import { canStep, levelOf } from '../growth/growing'
import { getYiJinFaSuiData } from './queries'
import { fate } from './track'

interface Palace {
  pos: number
  name: string
  icon: string
}
const palaces: readonly Palace[] = [
  ['命宫', 'star-swirl'],
  ['父母宫', 'ages'],
  ['兄弟宫', 'three-friends'],
  ['夫妻宫', 'lovers'],
  ['子女宫', 'baby-face'],
  ['财帛宫', 'coins'],
  ['疾厄宫', 'health-normal'],
  ['迁移宫', 'mountain-road'],
  ['田宅宫', 'house'],
  ['福德宫', 'heart-beats'],
].map(([name = '', icon = ''], i) => ({ pos: i + 1, name, icon }))
const FIRST_PALACE = palaces[0] as Palace

/** The day of the server on which a palace opens. */
const dayOf = ({ pos }: Palace): number => getYiJinFaSuiData(pos, 0)?.serverday ?? 0
const isOpen = (palace: Palace): boolean => dayOf(palace) <= ServerTimeUtils.getOpenServerDay()
/** The colour of a palace's picture: gold for the first five, violet for the others. */
const colorOf = ({ pos }: Palace): string => (pos > 5 ? '#c9a2ff' : '#ffd27a')

class PalaceRow extends Row<Palace> {
  readonly icon = this.sprite('icon')
  readonly txtName = this.label('txtName')
  readonly lvs = this.label('lvs')

  show(palace: Palace): void {
    const { pos, name, icon } = palace
    this.icon.show({ icon, color: colorOf(palace) })
    this.icon.gray = !isOpen(palace)
    this.txtName.text = name
    this.lvs.text = isOpen(palace) ? `Lv.${levelOf(fate, String(pos))}` : `第${dayOf(palace)}天开启`
    this.mark('news', canStep(fate, String(pos)))
  }
}

/** The window of fate (逆天改命): ten palaces, each with its own level. An attempt to raise one may fail. */
export default class NiTianGaiMingPanel extends UIPanel {
  readonly palaces = this.list('list', PalaceRow)
  readonly emblem = this.part('emblem', Emblem)
  readonly box = this.part('box', GrowthBox)
  #palace = FIRST_PALACE

  override onLoad(): void {
    super.onLoad()
    this.palaces.selectedCallBack = (_row, _index, _before, palace) => palace && this.#choose(palace)
    this.box.follow({
      track: fate,
      branch: () => String(this.#palace.pos),
      request: () => ({ branch: this.#palace.pos }),
      words: level => ({ name: this.#palace.name, level: `${level}${LEVLE_FORMAT.JI}`, step: '改命' }),
      isNewTier: () => false,
      onFailure: () => MsgManager.showErrorText('升级失败'),
      afterDraw: (_level, { cost }) => {
        const chance = cost && HtmlUtils.setColor(`${MyUtils.numAccMul(cost.rate, 100)}%`, COLOR_CONST.GREEN)
        const { name, icon } = this.#palace
        this.emblem.show({
          name,
          icon,
          color: colorOf(this.#palace),
          words: chance ? `成功率：${chance}` : '此宫之命，已由你定',
          note: cost && cost.rate < 1 ? '失败不会降低等级' : '',
        })
      },
    })
    const events = EventProxy.create(this.node)
    for (const event of [EventType.NTGM_LV_CHANGE, EventType.ITEM_CHANGE])
      events.addEvent(event, () => this.draw())
  }

  override refresh(): void {
    this.#palace = FIRST_PALACE
    super.refresh()
  }

  #choose(palace: Palace): void {
    if (isOpen(palace)) this.#palace = palace
    else MsgManager.showErrorText(`开服第${dayOf(palace)}天可升阶`)
    this.draw()
  }
  override draw(): void {
    this.palaces.data = palaces
    this.palaces.selectedId = palaces.indexOf(this.#palace)
    this.box.draw()
  }
}
