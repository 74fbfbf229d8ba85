// Advancing (进阶): a worn piece becomes a better one, with some chance.
import { table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { isOpenTo } from '../../src/forging/compose/rules'
import { parseItemCount } from '../../src/forging/itemCounts'
import { itemAt, needRoomFor, type Share } from '../base/goods/bag'
import { charge, needCoins } from '../base/goods/price'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import { needSystem } from '../world/rules'
import { freedSlots, gather, spendAll, standing, turnInto } from './compose'

const DIVINE_STONE = '100000'

export default feature({
  requests: {
    [ProtoId.C_554](player, { targetId, count, place: wanted }) {
      needSystem(player, 'so_zbjinjie')
      const playerStanding = standing(player)
      const steps = table('JinJieCfg').filter(
        row => row.taregtEquip === targetId && isOpenTo(row, playerStanding),
      )
      const wears = (option: (typeof steps)[number]) =>
        itemAt(player, option.weidu, option.place)?.id === parseItemCount(option.needEquips)[0]
      // pieces that are worn in pairs have a row for each hand: that of the wanted hand counts, else that of the hand
      // with the piece. If no hand wears it, either row will do: both have the same price
      const step = steps.find(option => option.place === wanted) ?? steps.find(wears) ?? steps[0]
      if (!step || count !== 1) throw new Refusal('e_param')

      const { weidu, place, needEquips, needItems, money, consumeItem = 0, success } = step
      const [piece, pieces] = parseItemCount(needEquips)
      const worn = wears(step) ? itemAt(player, weidu, place) : undefined
      const spare = gather(player, [[piece, pieces - (worn ? 1 : 0)]])
      const used = worn ? [...spare, [worn, 1] as const] : spare
      const things: Share[] = [parseItemCount(needItems)]
      // steps that cost no coins cost divine stones instead
      if (!money && consumeItem) things.push([DIVINE_STONE, consumeItem])
      const materials = gather(player, things)
      needCoins(player, money)
      needRoomFor(player, [[targetId, 1]], freedSlots(used))

      if (!(player.game.settings.random() < success)) {
        // a failure costs one piece, a spare one if there is any, and no materials
        spendAll(
          player,
          used.slice(0, 1).map(([item]) => [item, 1] as const),
        )
        return { isWon: 0 }
      }
      charge(player, { coins: money })
      spendAll(player, materials)
      turnInto(player, used, targetId, 1)
      return { isWon: 1 }
    },
  },
})
