/*
 * Builds the Leaflet icon of a place: a pin with its name in front, or an empty element for the
 * user's own position, whose label is ignored.
 */
import { divIcon } from 'leaflet'

export interface MapPlace {
  longitude: number
  latitude: number
  label?: string
  /** the user's own position, drawn as a dot */
  me?: boolean
}

const pin = '<svg viewBox="0 0 34 42"><path fill="currentColor" stroke="#fff" stroke-width="2" d="M17 1.5C8.4 1.5 1.5 8.3 1.5 16.8c0 10.6 12.2 21 15.5 23.6 3.3-2.6 15.5-13 15.5-23.6C32.5 8.3 25.6 1.5 17 1.5Z"/><circle cx="17" cy="16.5" r="5.5" fill="#fff"/></svg>'

export function placeIcon({ label, me }: MapPlace) {
  const face = document.createElement('div')
  face.className = me ? 'me' : 'place'
  if (!me) face.innerHTML = pin
  if (!me && label) {
    const name = document.createElement('b')
    // Set as text, so that a label with < or & shows as written.
    name.textContent = label
    face.prepend(name)
  }
  // The empty className keeps off Leaflet's default white box.
  return divIcon({ html: face, className: '', iconSize: [0, 0] })
}
