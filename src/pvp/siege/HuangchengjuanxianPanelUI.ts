import { rows } from '../../core/rowQueries'
import './tables'
import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { format, Lang } from '../../config/Lang'
import { EventProxy } from '../../core/EventProxy'
import { GameUtils } from '../../core/GameUtils'
import { MagicManager } from '../../core/MagicManager'
import { NetAPI } from '../../core/net/NetAPI'
import { Row } from '../../engine/page/View'
import { PfManger } from '../../platform/channel/PfManger'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { PopManager } from '../../ui/questions/PopManager'
import type { Gains } from './tables'

/** How many donors the ranking lists. */
const PLACES = 10
/** Stands for the start of the next siege while one is held (see `NextStart`). */
const RUNNING = 0
const { PINK, RED, ORANGE, DEFAULT_MAIN, GREEN } = COLOR_CONST
/** The colours of the first three, who also have a picture in place of a number. */
const colors = [PINK, RED, ORANGE]

/** A hyphen after which no line ends, for ranges like "45-67". */
const JOINED = '-\u2060'
/** The attributes of a row as a text. */
const gainsOf = ({ magic, magicPars }: Gains): string =>
  magic
    .map((id, i) => MagicManager.getMagicAttrTxt(id, magicPars[i], { join: ':' }))
    // the invisible space lets Safari break the line after a comma
    .join('，\u200b')
    .replaceAll('-', JOINED)
    .trim()

interface Place {
  /** From 0. */
  place: number
  giver: Message<'JuanxianRank'> | undefined
  gains: string
}
class PlaceRow extends Row<Place> {
  readonly rankSp = this.sprite('rankSp')
  readonly rank = this.label('rank')
  readonly playerName = this.label('playerName')
  readonly desc = this.label('desc')
  readonly num = this.label('num')

  show({ place, giver, gains }: Place): void {
    const hasPicture = place < colors.length
    this.rankSp.node.active = hasPicture
    this.rank.node.active = !hasPicture
    if (hasPicture) this.rankSp.frame = `baye_jx_rank${place}`
    this.rank.text = place + 1
    this.playerName.text = giver ? GameUtils.getRealName(giver.name) : '虚位以待'
    this.num.text = giver?.gold ?? 0
    this.desc.text = gains
    this.num.color = this.desc.color = colors[place] ?? DEFAULT_MAIN
  }
}

/** The window of donations for the city (皇城捐献): the first donors, what donors gain, and the pool for the winners. */
export default class HuangchengjuanxianPanel extends UIPanel {
  readonly userRank = this.label('userRank')
  readonly totalNum = this.label('totalNum')
  readonly imgJiangChi = this.child('imgJiangChi')
  readonly txtNoOpenNotice = this.child('txtNoOpenNotice')
  readonly userNum = this.label('userNum')
  readonly curJx = this.rich('curJx')
  readonly desc = this.rich('desc')
  readonly desc2 = this.label('desc2')
  readonly entry = this.edit('edit')
  readonly rankList = this.list('rankList', PlaceRow)
  readonly btnHandbook = this.button('btnHandbook', () =>
    PopManager.openRule(
      PfManger.isDrovan ? Lang.juanxianrank_desc : Lang.juanxianrank_normal_desc,
      Lang.tjlianhua_title_1,
    ),
  )
  readonly btnUpgrade = this.button('btnUpgrade', () => this.#donate())
  /** The least charms for a donation (捐献, "jx"), and those since the last siege that the ranking takes. */
  readonly minJxNum = DataManager.getGlobalInt('juanXianMinGold')
  readonly rankNeedJxNum = DataManager.getGlobalInt('juanXianRankGold')
  readonly #places: Place[] = Array.from({ length: PLACES }, (_, place) => {
    const row = DataManager.getDatas('JuanXianRankCfg')?.[place]
    return { place, giver: undefined, gains: row ? gainsOf(row) : '' }
  })

  override onLoad(): void {
    super.onLoad()
    this.desc2.text = Lang.juanxianrank_desc2
    EventProxy.create(this.node).addEvent(ProtoId.S_323, (_result, info) => info && this.#show(info))
    this.rankList.data = this.#places
  }
  override draw(): void {
    NetAPI.sendMsg(ProtoId.C_323)
    this.entry.hint = Lang.shaChengJuanXian_nobind
  }

  #show({ ranks, gold, currGold, total, rank }: Message<'JuanxianInfo'>): void {
    // places without a donor stay empty, such as all after a siege
    this.rankList.data = this.#places.map(row => ({
      ...row,
      giver: ranks.find(giver => giver.rank === row.place + 1),
    }))
    this.userNum.text = `${gold}灵符`
    const active = ActiveManager.instance
    // once the cross-server siege has replaced the other one, the pool is shown only while it is held
    const [start] = active.getKuaFuGongshaOpenLeftTime()
    const isPoolHidden = active.checkSysOpenExt('so_kuafushacheng') && start !== RUNNING
    this.txtNoOpenNotice.active = isPoolHidden
    this.imgJiangChi.active = this.totalNum.node.active = !isPoolHidden
    this.totalNum.text = total
    this.curJx.text = format(Lang.juanxianrank_txt1, currGold, this.rankNeedJxNum)
    const isPlaced = rank >= 1 && rank <= PLACES
    this.userRank.text = isPlaced ? rank : '未上榜'
    this.userRank.color = isPlaced ? GREEN : DEFAULT_MAIN
    const tiers = rows('JuanXianRankAttrCfg')
    this.desc.text = tiers
      .map(row => {
        const text = row.gold > gold ? Lang.juanxianrank_magictxt3 : Lang.juanxianrank_magictxt2
        return format(text, row.gold, gainsOf(row))
      })
      .join('<br/>')
  }

  #donate(): void {
    const amount = /^\d+$/.test(this.entry.text.trim()) ? Number(this.entry.text) : 0
    if (amount >= this.minJxNum)
      // the field is emptied, so that another press doesn't donate the same amount again
      NetAPI.request(ProtoId.C_324, { charms: amount }, isDone => {
        if (isDone) this.entry.text = ''
      })
    else MsgManager.showErrorText(`每次最少捐献${this.minJxNum}灵符`)
  }
}
