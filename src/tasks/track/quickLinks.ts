import { COLOR_CONST } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import { grouped, rows } from '../../core/rowQueries'
import type { QuickLinkRow } from '../tables'

/** The links for the player's level, by type. */
export function getQuickDatas(): readonly [types: number[], links: Map<number, QuickLinkRow[]>] {
  const { level } = GameAPI.me
  const links = grouped(
    rows('QuickLinkCfg').filter(({ openlv }) => openlv <= level),
    row => row.type,
  )
  return [[...links.keys()], links]
}

/** The HTML of one line: the name of the type, then its links. */
export const lineOf = (links: readonly QuickLinkRow[]): string =>
  [
    HtmlUtils.setColor(links[0]?.typeName ?? '', COLOR_CONST.TITLE),
    ...links.map(({ title, cmd }) => HtmlUtils.addLinkHtml(title, cmd, COLOR_CONST.GREEN)),
  ].join(' ')
