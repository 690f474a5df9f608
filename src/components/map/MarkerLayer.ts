import * as L from 'leaflet'
import { standingOut } from './crowd'
import { chosenSize, dotSize, markerPicture, markerSize, type MarkerKind } from './markerPictures'

export interface MapMarker {
  id: string
  kind: MarkerKind
  longitude: number
  latitude: number
  /** stands below it */
  label?: string
}

/** A map's own way of keeping a picture in place while it moves. */
interface Inner {
  _container?: HTMLCanvasElement
  _bounds: L.Bounds
  _zoom: number
  _update(): void
}
const inner = L.Renderer.prototype as unknown as Inner

interface Moving { _animatingZoom?: boolean }

const glideLasts = 1200
/** degrees; whoever was not looked at for long is simply elsewhere */
const longestGlide = 0.003
const finger = 26
const arrowEvery = 56

/** Any number of markers, and a track, on one canvas; a thousand cost a frame no more than one. */
export class MarkerLayer extends L.Renderer {
  private markers: MapMarker[] = []
  private track: L.LatLng[] = []
  private chosen?: string
  private full: boolean[] = []
  /** by zoom, as long as the markers are the same */
  private readonly fullAt = new Map<number, boolean[]>()
  /** where those who moved come from, and how much of the way they have made */
  private came = new Map<string, MapMarker>()
  private part = 1
  private frame = 0
  private late = 0
  /** how the map stood when the canvas got its place: within it, dragging needs no drawing */
  private stand = ''
  private colours = { line: '', ink: '', halo: '' }

  constructor() {
    super({ padding: 0.3 })
  }

  private get own() {
    return this as unknown as Inner
  }

  show(markers: MapMarker[], chosen?: string) {
    if (markers !== this.markers) {
      this.fullAt.clear()
      this.glide(markers)
    }
    this.markers = markers
    this.chosen = chosen
    this.draw()
  }

  /** Whoever has driven on goes the last bit before the user's eyes. */
  private glide(markers: MapMarker[]) {
    const before = new Map(this.markers.map((marker) => [marker.id, marker]))
    this.came = new Map(markers.flatMap((marker) => {
      const old = before.get(marker.id)
      const way = old ? Math.hypot(old.longitude - marker.longitude, old.latitude - marker.latitude) : 0
      return old && way > 0 && way < longestGlide ? [[marker.id, old] as const] : []
    }))
    cancelAnimationFrame(this.frame)
    if (!this.came.size || matchMedia('(prefers-reduced-motion: reduce)').matches) return this.came.clear()
    const began = performance.now()
    const step = (now: number) => {
      this.part = Math.min(1, (now - began) / glideLasts)
      if (this.part === 1) this.came.clear()
      else this.frame = requestAnimationFrame(step)
      this.draw()
    }
    this.part = 0
    this.frame = requestAnimationFrame(step)
  }

  showTrack(track: L.LatLng[]) {
    this.track = track
    this.draw()
  }

  /** The marker under a finger; one drawn in full is easier to hit than a dot beside it. Where several lie at one place, a `further` tap finds the one after the chosen. */
  at(point: L.Point, further = false) {
    let best: { marker: MapMarker; away: number } | undefined
    this.markers.forEach((marker, place) => {
      const distance = this.spotOf(marker).distanceTo(point)
      const away = distance - (this.full[place] ? markerSize / 2 : 0)
      if (distance < finger && away < (best?.away ?? Infinity)) best = { marker, away }
    })
    if (!best || !further) return best?.marker
    const { marker } = best
    const pile = this.markers.filter((other) => this.spotOf(other).distanceTo(this.spotOf(marker)) < 8)
    const chosen = pile.findIndex(({ id }) => id === this.chosen)
    return chosen < 0 ? marker : pile[(chosen + 1) % pile.length]
  }

  getEvents() {
    return { ...super.getEvents!(), move: this.keepUp, viewreset: this.own._update }
  }

  /** A long drag comes to the end of what is drawn. */
  private keepUp() {
    if (this.isDrawable() && !this.isWithin()) this.own._update()
  }

  /** While a zoom lasts, places no longer fit the canvas; it is drawn anew at the end. */
  private isDrawable() {
    return this._map.getZoom() === this.own._zoom
  }

  private isWithin() {
    const top = this._map.containerPointToLayerPoint([0, 0])
    return this.own._bounds.contains(L.bounds(top, top.add(this._map.getSize())))
  }

  private spotOf({ id, latitude, longitude }: MapMarker) {
    const from = this.came.get(id)
    const left = from ? 1 - this.part : 0
    return this._map.latLngToLayerPoint(from
      ? [latitude + (from.latitude - latitude) * left, longitude + (from.longitude - longitude) * left]
      : [latitude, longitude])
  }

  _initContainer() {
    this.own._container = L.DomUtil.create('canvas') as HTMLCanvasElement
    this.own._container.style.pointerEvents = 'none'
    const style = getComputedStyle(document.documentElement)
    this.colours = { line: style.getPropertyValue('--good'), ink: style.getPropertyValue('--ink'), halo: style.getPropertyValue('--surface') }
  }

  _destroyContainer() {
    cancelAnimationFrame(this.frame)
    cancelAnimationFrame(this.late)
    this.own._container?.remove()
    this.own._container = undefined
  }

  _update() {
    // Zooming stretches what is there until it has ended.
    if ((this._map as unknown as Moving)._animatingZoom && this.own._bounds) return
    cancelAnimationFrame(this.late)
    // A new zoom's tiles have this frame to themselves.
    if (this.own._bounds && !this.isDrawable()) this.late = requestAnimationFrame(() => this.renew())
    else this.renew()
  }

  private renew() {
    if (!this._map || ((this._map as unknown as Moving)._animatingZoom && this.own._bounds)) return
    const stand = [this._map.getZoom(), this._map.getPixelOrigin(), this._map.getSize()].join()
    if (stand === this.stand && this.isWithin()) return
    this.stand = stand
    inner._update.call(this)
    const { _container, _bounds } = this.own
    const size = _bounds.getSize()
    const density = Math.min(devicePixelRatio || 1, 2)
    const [width, height] = [size.x * density, size.y * density]
    if (_container!.width !== width || _container!.height !== height) {
      Object.assign(_container!, { width, height })
      Object.assign(_container!.style, { width: `${size.x}px`, height: `${size.y}px` })
    }
    L.DomUtil.setPosition(_container!, _bounds.min!)
    this.draw()
  }

  private draw() {
    const { _container, _bounds, _zoom } = this.own
    if (!_container || !this._map || !this.isDrawable()) return
    const pen = _container.getContext('2d')!
    const density = _container.width / _bounds.getSize().x
    pen.setTransform(density, 0, 0, density, 0, 0)
    pen.clearRect(0, 0, _container.width, _container.height)
    pen.translate(-_bounds.min!.x, -_bounds.min!.y)
    if (this.track.length) this.drawTrack(pen)

    const spots = this.markers.map((marker) => this.spotOf(marker))
    // Independent of where the map stands: its corner may lie between two pixels.
    this.full = this.fullAt.get(_zoom) ?? standingOut(this.markers.map(({ latitude, longitude }) => this._map.project([latitude, longitude], _zoom)), markerSize - 3)
    this.fullAt.set(_zoom, this.full)
    const seen = _bounds.pad(0.1)
    const put = (place: number, size: number) => {
      const { x, y } = spots[place]
      if (x < seen.min!.x || x > seen.max!.x || y < seen.min!.y || y > seen.max!.y) return
      const half = size / 2 + 4
      pen.drawImage(markerPicture(this.markers[place].kind, size), Math.round(x - half), Math.round(y - half), half * 2, half * 2)
      const { label } = this.markers[place]
      if (label) this.write(pen, label, x, y + half + 6)
    }
    // The nearest are drawn last, over the others.
    for (let place = spots.length - 1; place >= 0; place--) if (!this.full[place]) put(place, dotSize)
    for (let place = spots.length - 1; place >= 0; place--) if (this.full[place]) put(place, markerSize)
    const chosen = this.markers.findIndex(({ id }) => id === this.chosen)
    if (chosen >= 0) put(chosen, chosenSize)
  }

  private write(pen: CanvasRenderingContext2D, text: string, x: number, y: number) {
    Object.assign(pen, { font: '600 13px sans-serif', textAlign: 'center', textBaseline: 'middle', lineWidth: 4, lineJoin: 'round', strokeStyle: this.colours.halo, fillStyle: this.colours.ink })
    pen.strokeText(text, x, y)
    pen.fillText(text, x, y)
  }

  private drawTrack(pen: CanvasRenderingContext2D) {
    const spots = this.track.map((place) => this._map.latLngToLayerPoint(place))
    Object.assign(pen, { lineCap: 'round', lineJoin: 'round', strokeStyle: this.colours.line, lineWidth: 9 })
    pen.beginPath()
    // Of a single place a dot remains.
    pen.moveTo(spots[0].x - 0.1, spots[0].y)
    for (const { x, y } of spots) pen.lineTo(x, y)
    pen.stroke()

    Object.assign(pen, { strokeStyle: this.colours.halo, lineWidth: 1.8 })
    let since = arrowEvery / 2
    spots.forEach((spot, place) => {
      const from = spots[place - 1]
      const long = from ? spot.distanceTo(from) : 0
      if (!from || !long) return
      const turn = Math.atan2(spot.y - from.y, spot.x - from.x)
      for (since += long; since >= arrowEvery; since -= arrowEvery) {
        const part = 1 - (since - arrowEvery) / long
        pen.save()
        pen.translate(from.x + (spot.x - from.x) * part, from.y + (spot.y - from.y) * part)
        pen.rotate(turn)
        pen.beginPath()
        pen.moveTo(-1.5, -2.8)
        pen.lineTo(1.5, 0)
        pen.lineTo(-1.5, 2.8)
        pen.stroke()
        pen.restore()
      }
    })
  }
}
