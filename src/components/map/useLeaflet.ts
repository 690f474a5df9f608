import * as L from 'leaflet'
import 'leaflet/dist/leaflet.css'
import './ground.css'
import { onBeforeUnmount, onMounted, ref, type Ref } from 'vue'

/** A map in the box, ready with `begin`; it fits its box and ends with its component. `bare`: no picture of the ground has come. */
export function useLeaflet(box: Ref<HTMLElement | undefined>, options: L.MapOptions, begin: (map: L.Map) => void) {
  let map: L.Map | undefined
  let resized: ResizeObserver
  let zooming = false
  const bare = ref(false)

  onMounted(() => {
    map = L.map(box.value!, { attributionControl: false, zoomControl: false, minZoom: 4, maxZoom: 18, ...options })
    const ground = L.tileLayer(import.meta.env.VITE_MAP_TILES, { maxZoom: 18 }).addTo(map)
    let came = false
    ground.on('tileload', () => {
      came = true
      bare.value = false
    })
    ground.on('tileerror', () => (bare.value = !came))
    const again = () => ground.redraw()
    addEventListener('online', again)
    map.on('unload', () => removeEventListener('online', again))
    map.on('zoomanim', () => (zooming = true)).on('moveend', () => (zooming = false))
    begin(map)
    // Under another page the box has no size; the map keeps its own.
    resized = new ResizeObserver(() => void (box.value?.clientWidth && map!.invalidateSize({ animate: false })))
    resized.observe(box.value!)
  })
  onBeforeUnmount(() => {
    resized?.disconnect()
    const ended = map
    map = undefined
    // The end of a zoom would look for the map that has gone.
    if (zooming) ended?.once('moveend', () => ended.remove())
    else ended?.remove()
  })
  return { map: () => map, bare }
}
