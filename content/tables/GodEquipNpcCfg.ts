// The attributes that pieces of divine gear (神装) have at best, by slot and stars. Their smiths show them.
import { pieceId, slotOf, valuesOf, workshops } from '../forging/godly'
import { rows } from '../rows'

export default rows(
  'GodEquipNpcCfg',
  { key: ['place', 'level'], references: { npcId: 'NpcCfg', itemId: 'EquipCfg' } },
  workshops.flatMap(({ npc: npcId, pieces }, i) =>
    pieces.flatMap((_, n) => {
      const place = slotOf(i, n)
      return valuesOf(place).map(({ level, base, special }) => ({
        npcId,
        index: i + 1,
        place,
        level,
        itemId: pieceId(place),
        baseMagics: base.map(([id]) => id),
        baseMagicPars: base.map(([, value]) => value),
        specialMagics: special.map(([id]) => id),
        specialMagicPars: special.map(([, value]) => value),
      }))
    }),
  ),
)
