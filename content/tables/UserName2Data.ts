// Complete random names for new characters, such as titles of poems.
import { rows } from '../rows'

const anyone = `
  一剑霜寒 醉卧沙场 半壶浊酒 千里江陵 浮生若梦 月下独酌 清风徐来 山河故人 烟雨平生 长安旧梦 大漠孤烟 落日归途 星河入梦 江湖夜雨
  九州风雷 一叶扁舟 云中白鹤 风雪夜归 踏雪无痕 青衫故人 无名过客 三尺青锋 千山暮雪 渔火江枫 乘风破浪 万古长空 一念花开 山中无历
  且听风吟 不问归期 明月当空 岁月如歌 桃源深处 南风知意 北冥有鱼 东篱把酒 西楼望月 天涯咫尺 空山新雨 归去来兮 沧海一粟 竹杖芒鞋`
const men = `
  剑指苍穹 横刀立马 霸刀无敌 龙战于野 狂战八方 逆天而行 铁血丹心 破阵子 屠龙少年 万夫莫敌 虎啸龙吟 雷霆万钧 血染征袍 战神归来
  独步天下 金戈铁马 气吞山河 烽火连城 一骑当千 沙城霸主 孤胆英雄 醉里挑灯 单刀赴会 赤焰狂刀 荒野独狼 北境之王 无畏先锋 烈酒封喉`
const women = `
  红尘旧梦 花落无声 浅唱轻歌 冰肌玉骨 紫霞仙子 踏月而来 雪域灵狐 素手调琴 桃花依旧 莲心如水 云想衣裳 蝶舞花间 绯色流年 月满西楼
  清浅时光 梨花带雨 霜华满天 青丝绾君 落花听雨 七弦幽梦 海棠未眠 织梦仙子 烟波江上 彩凤双飞 碧海青天 明眸善睐 香雪如故 醉花阴`
const wordsOf = (text: string): string[] => text.trim().split(/\s+/)

const [common, man, woman] = [wordsOf(anyone), wordsOf(men), wordsOf(women)]
const length = Math.max(common.length, man.length, woman.length)

export default rows(
  'UserName2Data',
  { key: (_row, index) => index + 1 },
  Array.from({ length }, (_, i) => ({ common: common[i] ?? '', man: man[i] ?? '', woman: woman[i] ?? '' })),
)
