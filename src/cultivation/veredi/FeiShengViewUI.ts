import '../growth/looks.css'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST, LEVLE_FORMAT } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { HtmlUtils } from '../../core/HtmlUtils'
import { MyUtils } from '../../core/MyUtils'
import { UIBase } from '../../ui/panels/UIBase'
import Emblem from '../growth/Emblem'
import GrowthBox from '../growth/GrowthBox'
import { ascension } from './tracks'

/** How many levels the player loses if he pays that much experience. */
function levelsLost(exp: number): number {
  const { level: playerLevel } = GameAPI.me
  // beyond the highest level `getLevelByExp` returns 0: then the player loses no level
  const level = GameUtils.getLevelByExp(GameUtils.getPlayerAllExp() - exp) || playerLevel
  return Math.max(0, playerLevel - level)
}

/** The page of ascension (飞升), which costs experience, so that the player may lose levels. */
export default class FeiShengView extends UIBase {
  readonly emblem = this.part('emblem', Emblem)
  readonly box = this.part('box', GrowthBox)

  override onLoad(): void {
    super.onLoad()
    this.box.follow({
      track: ascension,
      words: level => ({ name: '飞升', level: `${level}${LEVLE_FORMAT.JI}`, step: '飞升' }),
      afterDraw: level => this.#drawLevel(level),
    })
  }
  override draw(): void {
    this.box.draw()
  }

  #drawLevel(level: number): void {
    const row = DataManager.getData('FeiShengCfg', level)
    const next = DataManager.getData('FeiShengCfg', level + 1)
    if (!row) return
    const lines = [next && `下一境界：${HtmlUtils.setColor(next.descStr, COLOR_CONST.GREEN)}`]
    if (next && row.needExp) {
      const lost = levelsLost(row.needExp)
      const isReady = GameAPI.me.level >= row.rolelv
      lines.push(`消耗经验：${MyUtils.formatNum2(row.needExp)}`)
      if (isReady && lost) lines.push(`升级后角色等级降低${HtmlUtils.setColor(lost, COLOR_CONST.RED)}级`)
    }
    this.emblem.show({
      name: row.descStr,
      icon: level ? 'angel-wings' : 'mountaintop',
      words: lines.filter(Boolean).join('<br/>'),
    })
  }
}
