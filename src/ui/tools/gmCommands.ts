import { ProtoId } from '../../../protocol/ids'
import { CmdUtils } from '../../core/CmdUtils'
import { MyLog } from '../../core/MyLog'
import { NetAPI } from '../../core/net/NetAPI'
import { storage } from '../../engine/storage'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { MsgManager } from '../notices/MsgManager'

/** A row of the GM console, with one command. */
export interface GmCommand {
  readonly name: string
  /** The command's name. Most commands are sent to the server, some run on this client. */
  readonly gm: string
  /** A hint about the command's parameters. */
  readonly desc?: string
}

export const gmData: readonly GmCommand[] = [
  { name: '直接输入', gm: 'gm', desc: '完整gm命令 行会资金:gmfamilymoney 1000000' },
  { name: '修改等级', gm: 'gmlv', desc: '填写数值(注：累加)' },
  { name: '充值人民币', gm: 'gmbuy', desc: '充值金额' },
  {
    name: '添加元宝',
    gm: 'gmmoney',
    desc: '前端货币类型是1/6 。示例‘1000,1 或者 1000’ 加绑定1000 ； ‘500,2’ 加非绑定500 ',
  },
  {
    name: '添加灵符',
    gm: 'gmgold',
    desc: '前端货币类型是2/7 。示例‘1000,1 或者 1000’ 加绑定1000 ； ‘500,2’ 加非绑定500',
  },
  { name: '增加道具', gm: 'gmadditem', desc: 'itmeId,数量 (稀世通宝:280401)' },
  { name: '修改转生等级', gm: 'gmzslv', desc: '1（输入几就到几级转生等级）' },
  { name: '打开面板', gm: 'openPanel', desc: '打开面板参考配置表快捷打开' },
  {
    name: '增加VIP经验和等级',
    gm: 'gmvip',
    desc: '999999,15(注：只填一个参数，则当前级别经验加满)',
  },
  {
    name: '添加属性',
    gm: 'gmlearn',
    desc: '最小攻击，最大攻击，防御，生命，内力，命中，闪避，暴击率，暴击力 默认加固定血量和蓝量  (注：下线消失)',
  },
  { name: '添加指定魔法属性', gm: 'gmmagic', desc: '属性ID&值,属性ID&值 (注：下线消失)' },
  { name: '完成所有主线任务', gm: 'gmfinishpretask T10101522', desc: 'T10101522' },
  { name: '刷新本场景BOSS', gm: 'gmrefbosstime', desc: '延迟2秒刷新本场景BOSS' },
  {
    name: '删除道具',
    gm: 'gmdeleteitem',
    desc: '1(注：0:装备栏 1:背包 2:仓库 3:坐骑相关 4:寻宝仓库 5:矿场仓库  不写参数为删除背包物品)',
  },
  { name: '学习所有技能', gm: 'gmallskill', desc: '等级，如:021' },
  { name: '添加主线任务', gm: 'gmfinishpretask', desc: '填写对应任务id' },
  { name: '移动到指定地图', gm: 'gmswitch', desc: '填写地图ID' },
  { name: '添加掉落物 ', gm: 'gmadddrop', desc: 'itemId,数量   注：数量不写默认为1' },
  { name: '获取服务器时间', gm: 'gmgetdate', desc: 'getdate' },
  {
    name: '获取和设置合服次数',
    gm: 'gmhefunum',
    desc: 'gmhefunum:1（不填参数是获取次数，填写参数是设置合服次数）',
  },
  {
    name: '修改时间',
    gm: 'gmdate',
    desc: '20210405203030  注：只能往后调时间，不能往前，往前无效   最多可加一月 否则无效',
  },
  { name: '添加/减少帮派装备贡献', gm: 'gmaddequipcontribute', desc: '数值' },
  { name: '刷怪或怪物死亡', gm: 'gmrefmonster', desc: '怪物ID,1 or d,怪物ID（删除当前地图某怪物） ' },
  { name: '增加或删除称号', gm: 'gmtitle', desc: 'title;titleID 增加称号  title;titleID，-1 删除称号' },
  { name: '本地广播', gm: 'gmclienttv', desc: '消息号; 参数1，参数2' },
  { name: '广播', gm: 'gmtv', desc: '消息号; 参数1，参数2' },
  { name: '增加玩家时装', gm: 'gmaddfashion', desc: '时装ID,数量' },
  { name: '学习一个技能', gm: 'gmskill', desc: '技能id，保留毫秒数' },
  { name: '添加一个buff', gm: 'exp -7,', desc: 'buffid' },
  { name: '移动到指定NPC', gm: "loadStrNetAPI:fly2Npc('%s')" },
  { name: '清空背包', gm: 'gmexp:-rmbeibao' },
  { name: '添加主线除魔任务', gm: 'gmfinishpretask T10101505', desc: 'T10101505显示任务追踪' },
  { name: '重置限次次数', gm: 'gmexp:-re' },
  { name: '修改伙伴等级', gm: 'gmpartner' },
  { name: '将本地图死亡怪物设置成10秒后刷新', gm: 'gmrefbosstime' },
  { name: '添加行会资金行会升级用', gm: 'gmfamilymoney' },
  { name: '显示我的ID', gm: 'showMyId' },
]

/** Sends a command to the server. The server decides what it does, and who may use it. */
export const sendCommand = (line: string): void => NetAPI.sendMsg(ProtoId.C_13, { line })

/** The item that a simulated payment gives (灵符). */
const BOUGHT_ITEM = '280301'

/** Commands that don't send their text as it is. */
const ownCommands: Readonly<Record<string, (text: string) => void>> = {
  gm(text) {
    if (text.toLowerCase() === 'showlog') MyLog.FORCE_SHOW = true
    else sendCommand(text)
  },
  gmbuy: amount => sendCommand(`gmadditem;${BOUGHT_ITEM},${amount}`),
  gmfamilymoney: amount => sendCommand(`gmfamilymoney ${amount}`),
  gmclienttv(text) {
    // the text has the form of the hint; most broadcasts have a name, not a number
    const [type = '', list] = text.split(/[;；]\s*/)
    MsgManager.showTvMsg({ type: Number(type) || type, list: list ? list.split(/[,，]/) : [] })
  },
  openPanel: text => CmdUtils.doCmd(text.split(';')),
}

/** The text with which a command was last used. */
export const lastText = (gm: string): string => storage.get(gm) ?? ''

/**
 * Runs a command with its text. Two texts have a meaning of their own in every row: "openall" opens all systems on this
 * client, unless there is a comma in the text, and "fps" does nothing.
 */
export function apply(gm: string, text: string): void {
  storage.set(gm, text)
  if (text.includes('openall')) {
    if (!text.includes(',')) sysOpenManager.openAllSystem()
  } else if (text.toLowerCase() !== 'fps') {
    const run = ownCommands[gm]
    if (run) run(text)
    else sendCommand(text ? `${gm};${text}` : gm)
  }
}
