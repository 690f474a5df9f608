/*
 * Makes up names for people, businesses and homes from fixed word lists. The turn passed in drives
 * every pick, and each pick has a number of its own, so that surname and given name, say, are
 * drawn separately.
 */
import { pickBy, scatter } from './workAreas'

const surnames = [...'王李张刘陈杨黄赵周吴徐孙朱马胡郭林何高罗郑梁谢宋唐许韩冯邓曹彭曾肖田董潘袁蔡蒋余于杜叶程魏苏吕丁沈任姚卢傅钟姜崔谭廖范汪陆金石戴贾韦夏邱方侯邹熊孟秦白江阎薛尹段雷黎史龙陶贺顾毛郝龚邵万钱严赖覃洪武莫孔']
const given = ['建国', '志强', '晓燕', '丽华', '国平', '海涛', '雪梅', '文斌', '秀英', '俊杰', '美琴', '永康', '小芳', '立新', '春生', '慧敏', '大伟', '婷婷', '振华', '玉兰', '浩然', '思远', '佳怡', '明辉', '静', '勇', '磊', '敏', '军', '洁', '鹏', '琳', '波', '娟', '刚', '蕾']

export const personName = (turn: number) => pickBy(surnames, turn, 11) + pickBy(given, turn, 12)

const words = ['望江', '海棠', '木槿', '南山', '小满', '鼎盛', '清河', '春晓', '云栖', '湖畔', '吴山', '钱塘', '梧桐', '青瓷', '白鹭', '松风', '竹里', '听雨', '拾光', '知味', '聚福', '永兴', '恒通', '瑞祥', '福满', '双喜', '百合', '紫藤', '凤凰', '金桥', '东升', '长青', '银杏', '桂花里', '老墙门', '大运河', '六和', '三潭', '石榴', '晨光']

// In the order of the business types
const trades = [
  ['便利店', '生活超市', '烟酒商行', '水果店', '文具店', '五金店'],
  ['茶馆', '面馆', '烘焙坊', '火锅店', '小吃店', '咖啡馆', '酒楼'],
  ['珠宝行', '玉器行', '金店', '钟表行'],
  ['服饰', '童装店', '鞋城', '眼镜店', '美发沙龙', '花店'],
  ['大药房', '药店', '口腔诊所', '中医馆', '宠物医院'],
  ['律师事务所', '设计工作室', '会计师事务所', '培训中心', '画室', '瑜伽馆', '幼儿园'],
  ['仓库', '物流站', '建材仓', '冷链仓'],
]
const chains = ['邻里优选便利店', '江南小灶', '恒福珠宝', '青禾服饰', '仁和堂大药房', '启航教育', '安顺速运']

/** The name of a business; chains name their branch after the street. */
export function businessName(type: number, street: string, turn: number) {
  // Types count from 1 while the lists count from 0. Type 1 on 文三路 may become 邻里优选便利店（文三路店）.
  if (scatter(turn, 21) < 0.3) return `${chains[type - 1]}（${street}店）`
  return pickBy(words, turn, 22) + pickBy(trades[type - 1], turn, 23)
}

const estates = ['金桂苑', '映月花园', '柳浪新村', '运河人家', '梅园公寓', '翠苑小区', '江景名邸', '德胜里', '书香雅苑', '紫荆家园']

/**
 * Only the first character of the person's name is used, so 陈美玲 gives 陈先生住宅 or 陈女士住宅. The room
 * ends in 01 to 04 by turn: turn 6 on floor 5 is 503室.
 */
export const homeOf = (person: string, turn: number) => ({
  name: `${person[0]}${scatter(turn, 31) < 0.5 ? '先生' : '女士'}住宅`,
  estate: `${pickBy(estates, turn, 32)}${1 + Math.floor(scatter(turn, 33) * 28)}幢${1 + Math.floor(scatter(turn, 34) * 4)}单元${2 + Math.floor(scatter(turn, 35) * 15)}0${1 + (turn % 4)}室`,
})
