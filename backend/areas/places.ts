import { json } from '../http'
import type { Pages } from '../pages'

// District, its middle, and streets with a landmark each
const districts: [string, number, number, [string, string][]][] = [
  ['下城区', 120.163, 30.279, [['体育场路', '武林广场'], ['凤起路', '凤起大厦'], ['朝晖路', '朝晖文化公园']]],
  ['西湖区', 120.126, 30.271, [['文三路', '东部软件园'], ['天目山路', '浙江图书馆'], ['教工路', '世贸丽晶城']]],
  ['拱墅区', 120.143, 30.314, [['莫干山路', '城西银泰城'], ['湖墅南路', '信义坊'], ['石祥路', '运河广场']]],
  ['上城区', 120.172, 30.247, [['延安路', '湖滨银泰'], ['庆春路', '嘉德广场'], ['中山中路', '鼓楼']]],
  ['滨江区', 120.188, 30.202, [['江南大道', '星光大道'], ['滨安路', '智造产业园'], ['长河路', '长河公园']]],
]

/** The address of a place in or near Hangzhou, always alike for the same spot; further off there is none. */
function placeAt(longitude: number, latitude: number) {
  const away = ([, x, y]: (typeof districts)[number]) => Math.hypot(longitude - x, latitude - y)
  const nearest = districts.reduce((best, other) => (away(other) < away(best) ? other : best))
  if (!(away(nearest) < 0.5)) return {}
  const [district, , , streets] = nearest
  const spot = Math.abs(Math.round(longitude * 1000) * 31 + Math.round(latitude * 1000) * 17)
  const [street, poiName] = streets[spot % streets.length]
  return { province: '浙江省', city: '杭州市', district, poiName, street, streetNum: `${(spot % 380) + 1}号` }
}

/** The address service of the browser build. */
export const pages: Pages = {
  '/phone/place': (query) => json(placeAt(Number(query.get('longitude')), Number(query.get('latitude')))),
}
