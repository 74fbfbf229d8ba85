// All titles whose pictures are drawn.
import {
  memberTitle,
  newcomerTitle,
  type TitleArt,
  titles,
  wardenTitle,
  warTitles,
} from '../character/titles'
import { honours } from '../cultivation/honours'

export const allTitles: readonly TitleArt[] = [
  ...titles,
  newcomerTitle,
  memberTitle,
  wardenTitle,
  ...Object.values(warTitles),
  ...honours,
]
