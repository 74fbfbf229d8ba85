import { MAX_LEVEL_ICON } from '../../config/constants'
import { DataManager } from '../../config/DataManager'
import { LEVLE_FORMAT } from '../../config/enums'
import { Lang } from '../../config/Lang'
import { MyUtils } from '../../core/MyUtils'
import { rows } from '../../core/rowQueries'
import { getEquipConfigById } from '../../items/things/rows'
import type { PieceLook } from '../levels/PieceRow'
import { PiecesPage } from '../levels/PiecesPage'
import { tracks } from '../levels/tracks'

/** The pictures of empty slots, by the slot. */
const pictures = ['qianjinu', 'shejitu', 'qiankunsan', 'liulideng', 'yuruyi', 'tulongdao', 'longyin']

/**
 * The page of awakening (觉醒) for holy artifacts. Empty slots can be awakened, too: they show a typical piece of their
 * level.
 */
export default class Juexingview extends PiecesPage {
  protected readonly track = tracks.awakening
  protected readonly rules = [Lang.juexing_1, Lang.juexing_2] as const
  protected override readonly maxIcon = MAX_LEVEL_ICON.JUEXING

  readonly levelBox = this.digits('boxRight/levelBox')
  readonly txtNoActive = this.label('boxRight/txtNoActive')
  readonly txtEquipName = this.label('boxRight/txtEquipName')
  readonly txtNowSkill = this.rich('boxRight/boxSkill/txtNowSkill')
  readonly txtNextSkill = this.rich('boxRight/boxSkill/txtNextSkill')
  readonly txtActivieSkill = this.rich('boxRight/boxSkill/txtActivieSkill')

  /** The slots that can be awakened. */
  readonly listPart = [
    ...new Set(
      rows('EquipAwakenCfg')
        .filter(({ weiDu }) => Number(weiDu?.[0]) === this.track.container)
        .flatMap(({ place }) => place ?? []),
    ),
  ]

  #rowOf(place: number, level = this.levelOf(place)) {
    return DataManager.getData('EquipAwakenCfg', `${place}_${level}`)
  }

  protected override get pieces(): PieceLook[] {
    return this.listPart.map(slot => {
      const item = this.wornIn(slot)
      const level = this.levelOf(slot)
      const typicalPiece = getEquipConfigById(this.#rowOf(slot)?.defaultEquip ?? '')
      return {
        slot,
        item,
        emptyPicture: `role_icon_${pictures[slot]}`,
        isDue: this.isDue(slot),
        name: (item && getEquipConfigById(item.id)?.name) ?? typicalPiece?.name ?? '',
        type: typicalPiece?.type_str ?? '',
        level: level ? `${level}觉` : '未激活',
      }
    })
  }

  protected override showStep(): void {
    super.showStep()
    const { level, selectIndex: place } = this
    const row = this.#rowOf(place)
    this.txtNoActive.node.active = !level
    this.levelBox.node.active = level > 0
    this.levelBox.text = MyUtils.getComFontTxt(level, LEVLE_FORMAT.JUE)
    this.txtEquipName.text = getEquipConfigById(row?.defaultEquip ?? '')?.name ?? ''
    this.txtNowSkill.text = row?.desc1 ?? ''
    this.txtNextSkill.text = this.#rowOf(place, level + 1)?.desc1 ?? ''
    this.txtActivieSkill.text = row?.desc2 ?? ''
  }
}
