import { registerPlugin } from '@capacitor/core'
import { dataAddress, getFile } from '@/platform/http'

/** Puts a picture among the phone's own photos. */
interface AlbumModule {
  save(picture: { data: string; name: string }): Promise<void>
}

const album = registerPlugin<AlbumModule>('AlbumModule', {
  // A browser has no album: the picture goes to its downloads.
  web: { save: async ({ data, name }: { data: string; name: string }) => Object.assign(document.createElement('a'), { href: data, download: name }).click() },
})

/** Fails when the picture can't be loaded or the album refuses it. */
export async function saveToPhone(address: string) {
  await album.save({ data: await dataAddress(await getFile(address)), name: `${Date.now()}.jpg` })
}
