import { rows } from '../rows'
import { suits } from '../wardrobe'

export default rows(
  'FashionSuitCfg',
  {
    key: ['cloth', 'suitnum'],
    points: { cloth: 'FashionCfg', weapon: 'FashionCfg', title: 'TitleCfg' },
  },
  suits.flatMap(({ name, cloth, weapon, title, gives }) =>
    gives.map(([attribute, value, text], i) => ({
      cloth,
      weapon,
      title: String(title),
      level: 0,
      suitnum: i + 2,
      name: `${name}·${i + 2}件`,
      magic: [attribute],
      magicPars: [value],
      skilldesc: text,
      skillTipsDesc: gives[1]?.[2] ?? '',
    })),
  ),
)
