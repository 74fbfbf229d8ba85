// The bonuses for wearing clothes, weapon and title that belong together (时装套装).
import { sharesOf, suits } from '../character/wardrobe'
import { rows } from '../rows'

/** The `magic2` of sets that strengthen the ten ordinary pieces of equipment. */
const WORN = '5'

export default rows(
  'FashionSuitCfg',
  {
    key: ['cloth', 'suitnum'],
    references: { cloth: 'FashionCfg', weapon: 'FashionCfg', title: 'TitleCfg' },
  },
  suits.flatMap(({ name, cloth, weapon, title, gives, worn }) =>
    gives.map(([attribute, value, text], i) => ({
      cloth,
      weapon,
      title: String(title),
      level: 0,
      // the first bonus is for two pieces
      suitnum: i + 2,
      name: `${name}·${i + 2}件`,
      magic: [attribute],
      magicPars: [value],
      skilldesc: text,
      // tips of the single pieces show the bonus for all three, whose share depends on the stars
      skillTipsDesc: (gives[1]?.[2] ?? '').replace('提高{0}', '随星级提高'),
      ...(worn && i === gives.length - 1 && { magic2: [WORN], magicPars2: [sharesOf(worn)] }),
    })),
  ),
)
