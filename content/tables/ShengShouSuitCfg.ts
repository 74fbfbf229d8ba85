// The skills of the holy beasts (圣兽), which need a full set of a beast's gear.
import { beasts, PIECES } from '../cultivation/holyBeasts'
import { gearSets, piecesOf } from '../items/sets'
import { rows } from '../rows'

const { holyBeasts } = gearSets

export default rows(
  'ShengShouSuitCfg',
  { key: ['typelv'], references: { equips: 'EquipCfg' } },
  beasts.flatMap(({ skill, magic, gain, desc }, i) =>
    Array.from(holyBeasts.tiers.keys(), t => {
      const tier = t + 1
      return {
        typelv: `${i + 1}${tier}`,
        lv: tier,
        equipLevel: tier,
        suitname: skill,
        skilldesc: desc(gain * tier),
        position: Array.from({ length: PIECES }, (_, n) => i * PIECES + n),
        equips: piecesOf(holyBeasts, tier).slice(i * PIECES, (i + 1) * PIECES),
        magic: [magic],
        magicPars: [String(gain * tier)],
      }
    }),
  ),
)
