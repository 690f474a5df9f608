import { registerPlugin } from '@capacitor/core'

/** Puts a picture among the phone's own photos. */
interface AlbumModule {
  save(picture: { data: string; name: string }): Promise<void>
}

const album = registerPlugin<AlbumModule>('AlbumModule', {
  // A browser has no album: the picture goes to its downloads.
  web: { save: async ({ data, name }: { data: string; name: string }) => Object.assign(document.createElement('a'), { href: data, download: name }).click() },
})

const asText = (picture: Blob) => new Promise<string>((resolve, reject) => {
  const reader = new FileReader()
  reader.onload = () => resolve(String(reader.result))
  reader.onerror = () => reject(reader.error)
  reader.readAsDataURL(picture)
})

/** Fails when the picture can't be loaded or the album refuses it. */
export async function saveToPhone(address: string) {
  const reply = await fetch(address)
  if (!reply.ok) throw new Error(`status ${reply.status}`)
  await album.save({ data: await asText(await reply.blob()), name: `${Date.now()}.jpg` })
}
