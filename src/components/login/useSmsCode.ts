import { computed, ref } from 'vue'

/** Asks for the code that goes to `phone`; the title says where it went, unless it wasn't sent. */
export function useSmsCode(phone: string, ask: () => Promise<boolean>) {
  const missed = ref(false)

  async function send() {
    let sent = false
    try {
      return (sent = await ask())
    } finally {
      missed.value = !sent
    }
  }
  return { send, title: computed(() => (missed.value ? `验证码没有发送至${phone}，请重新获取` : `验证码已发送至${phone}`)) }
}
