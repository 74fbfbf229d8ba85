// The seven holy things: what the places go by that are awakened, a name for every ten levels.
const names = ['千机弩', '社稷图', '乾坤伞', '琉璃灯', '玉如意', '屠龙刀', '龙吟琴']
const icons = [
  'crossbow',
  'scroll-unfurled',
  'umbrella',
  'magic-lamp',
  'lotus-flower',
  'bloody-sword',
  'harp',
]
const grades = ['', '真·', '圣·', '神·']
const GRADE = 10

export const holyPieces = names.flatMap((name, place) =>
  grades.map((grade, i) => ({
    id: `SQ${place}${i}`,
    name: grade + name,
    icon: icons[place] ?? '',
    place,
    grade: i,
  })),
)
export const holyPiece = (place: number, level: number): string => `SQ${place}${Math.floor(level / GRADE)}`
