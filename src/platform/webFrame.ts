/**
 * The way between the app and a web page that it shows in a frame. Only what this very frame says from the
 * given host is heard; gives a function that stops listening.
 */
export function onFrameMessage(frame: () => HTMLIFrameElement | undefined | null, host: string, hear: (message: Record<string, unknown>) => unknown) {
  const { origin } = new URL(host, location.href)
  function take({ source, origin: from, data }: MessageEvent) {
    if (from !== origin || !source || source !== frame()?.contentWindow) return
    const [first] = Array.isArray(data) ? data : [data]
    if (first && typeof first === 'object') void hear(first)
  }
  addEventListener('message', take)
  return () => removeEventListener('message', take)
}

/** Hands a script text to the framed page, which runs what comes from the app. */
export function runInFrame(frame: HTMLIFrameElement | undefined | null, host: string, script: string) {
  frame?.contentWindow?.postMessage({ script }, new URL(host, location.href).origin)
}
