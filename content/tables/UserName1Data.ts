// The parts of random names for new characters: a surname and a given name. The three columns are drawn independently,
// so the words of a row needn't fit together.
import { rows } from '../rows'

const surnames = `
  赵 钱 孙 李 周 吴 郑 王 冯 陈 卫 蒋 沈 韩 杨 朱 秦 许 何 吕 张 孔 曹 严 华 金 魏 陶 姜 谢 苏 潘 葛 范 彭 鲁 韦 马 凤 方
  柳 唐 薛 雷 贺 汤 罗 郝 安 齐 顾 孟 黄 萧 尹 姚 邵 毛 戴 宋 庞 熊 纪 舒 项 祝 董 梁 杜 蓝 江 颜 郭 梅 林 钟 徐 骆 高 夏
  田 胡 霍 万 叶 白 卓 池 乔 闻 莫 楚 洛 君 墨 宁 云 龙 燕 冷
  欧阳 上官 慕容 司马 诸葛 独孤 南宫 东方 西门 令狐 皇甫 公孙 轩辕 宇文 长孙 夏侯 端木 百里 司徒 尉迟 纳兰 东郭 太史 闻人`
const men = `
  天行 长风 无忌 逍遥 惊云 破军 凌霄 浩然 承天 子昂 青云 归尘 问天 傲天 擎苍 孤城 望舒 玄霄 北辰 长歌 怀瑾 临渊 九霄 御风
  啸林 千秋 思远 明轩 墨尘 星河 飞扬 沧海 寒山 留白 云起 清辉 照夜 横舟 平川 惊蛰 重楼 景行 伯言 仲谋 孟起 元龙 子龙 奉先
  铁山 石岩 大勇 定国 安邦 振武 镇岳 伏虎 擒龙 斩浪 追风 逐月 沉舟 听雷 弈秋 牧野 无双 绝尘 不败 凌云 破晓 止戈 藏锋 守拙
  醉剑 狂歌 一刀 三思 七杀 百川 万里 停云 霁月 修竹 松涛 鹤鸣 知秋 怀远 致远 云深 若虚 子期 伯牙 少卿 行止 维桢 扶摇 惊鸿`
const women = `
  如雪 若兰 清影 紫烟 素心 凝霜 婉清 灵儿 梦瑶 雨桐 诗涵 采薇 芷若 月华 飞燕 映雪 晓梦 红袖 青鸾 盈盈 语嫣 木兰 琳琅 含烟
  流萤 落樱 听雨 挽歌 疏影 暗香 千寻 半夏 忘忧 南烛 子衿 静姝 思无 白露 霜降 清欢 归晚 浅笑 倾城 醉月 拂衣 弄影 踏歌 凭栏
  玉露 金风 碧落 绮罗 锦瑟 琉璃 珊瑚 明珠 朝颜 夕颜 初晴 初见 念慈 秋水 春晓 冬儿 夏荷 菱歌 蓉儿 阿紫 双双 依依 楚楚 嫣然
  凌波 羽衣 霓裳 云裳 霞儿 凤舞 雪舞 蝶衣 灵犀 望月 揽星 摘星 问情 长乐 未央 君瑶 沐雪 沐晴 书瑶 念真 小楼 知夏 微雨 青禾`
const wordsOf = (text: string): string[] => text.trim().split(/\s+/)

const [first, man, woman] = [wordsOf(surnames), wordsOf(men), wordsOf(women)]
const length = Math.max(first.length, man.length, woman.length)

export default rows(
  'UserName1Data',
  { key: (_row, index) => index + 1 },
  Array.from({ length }, (_, i) => ({
    firstName: first[i] ?? '',
    man: man[i] ?? '',
    woman: woman[i] ?? '',
  })),
)
