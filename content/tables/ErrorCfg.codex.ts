// Result codes and hints of the codex of monsters (图鉴).
import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_codex', code: 871, value: '请先激活图鉴' },
  { id: 'e_codex_card', code: 872, value: '请先激活这张图鉴' },
  { id: 'e_codex_full', code: 873, value: '炼化位已满，请先提取' },
  { id: 'e_codex_times', code: 874, value: '今日的炼化次数已用完' },
  { id: 'e_codex_missed', code: 875, value: '魂魄挣脱了，再试一次' },
  { id: 'e_codex_taken', code: 876, value: '它的魂魄已经被你摄走了' },
  { id: 'e_codex_soul', code: 877, value: '摄得p{0}的魂魄，正在炼化' },
  { id: 'e_codex_early', code: 878, value: '尚未炼化完成' },
])
