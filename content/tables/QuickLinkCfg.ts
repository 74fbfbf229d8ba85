// The links under the list of tasks on the desktop.
import type { QuickLinkRow } from '../../src/tasks/tables'
import { rows } from '../rows'

const line = (type: number, typeName: string, links: Pick<QuickLinkRow, 'openlv' | 'title' | 'cmd'>[]) =>
  links.map((link, i) => ({ id: `${type}${i}`, type, typeName, ...link }))

export default rows('QuickLinkCfg', [
  ...line(1, '日常', [{ openlv: 20, title: '除魔', cmd: ['open', 'TaskLoopPanel'] }]),
  ...line(2, '城中', [
    { openlv: 5, title: '疗伤', cmd: ['npc', 'm1011046'] },
    { openlv: 5, title: '仓库', cmd: ['npc', 'm1011002'] },
    { openlv: 10, title: '俸禄', cmd: ['npc', 'm1011001'] },
  ]),
])
