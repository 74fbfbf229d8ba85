import { rows } from '../rows'

export const leave = { fun4: '告辞', funpar4: ['close'] }

export default rows('NpcFunParCfg', { points: { npcid: 'NpcCfg' } }, [
  {
    id: '1',
    npcid: 'm1011001',
    desc: '少侠远道而来，欢迎来到青石城。城外落霞原妖物作乱，还望少侠出手相助。',
    fun1: '前往落霞原',
    funpar1: ['map', 'm1021'],
    fun2: '领取每日俸禄',
    funpar2: ['everyreward'],
    ...leave,
  },
  {
    id: '2',
    npcid: 'm1011002',
    desc: '南来的绸缎，北往的皮货，都要在小店歇歇脚。客官行囊太沉，也可存在这里。',
    fun1: '打开仓库',
    funpar1: ['open', 'BagPanel,par1=1'],
    ...leave,
  },
  { id: '3', npcid: 'm1011003', desc: '出了这道城门便是城郊，妖兽出没，多加小心。', ...leave },
  { id: '4', npcid: 'm1011008', desc: '城内禁止私斗，违者严惩不贷。', ...leave },
  { id: '5', npcid: 'm1011004', desc: '好铁要经千锤百炼，好剑要配有胆识的人。', ...leave },
  { id: '6', npcid: 'm1011006', desc: '九霄城悬于云海之上，各方豪杰齐聚于此。少侠可愿前往？', ...leave },
  {
    id: '7',
    npcid: 'm1011046',
    desc: '气色不太好呢，让我替你看看伤势。',
    fun1: '恢复生命',
    funpar1: ['zhiliao'],
    fun2: '清洗红名',
    funpar2: ['hongming'],
    ...leave,
  },
  {
    id: '8',
    npcid: 'm1011047',
    desc: '用不上的旧东西就留在我这儿吧，毁掉之后可找不回来。',
    fun1: '物品销毁',
    funpar1: ['destroyItem'],
    ...leave,
  },
  {
    id: '9',
    npcid: 'm1021001',
    desc: '最近狼群越来越不安分，夜里连营火都吓不走它们。要回城的话，我送你一程。',
    fun1: '返回青石城',
    funpar1: ['enterTransfer', 't1011'],
    ...leave,
  },
  { id: '10', npcid: 'm1021002', desc: '墓园之下，便是幽冥洞……进去的人不少，出来的不多。', ...leave },
  {
    id: '11',
    npcid: 'm201044',
    desc: '云海之上，灵气充沛，伤势自会痊愈。',
    fun1: '恢复生命',
    funpar1: ['zhiliao'],
    ...leave,
  },
])
