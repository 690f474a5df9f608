const refused = /[~!#$%^&*()_+=|{}[\]:;',.<>/?@`！￥…【】‘；：“”。，、？]/

/** Why a full name isn't taken. */
export function nameProblem(name: string) {
  if (!name) return '真实姓名不能为空'
  if (refused.test(name)) return '不能包含特殊字符'
  if (/^\d+$/.test(name)) return '不能是纯数字'
}
