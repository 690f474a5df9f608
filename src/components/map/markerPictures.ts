import { h, render, type Component } from 'vue'
import type { Tone } from '@/components/tone'

/** The look of a kind of marker: a sign or a character on its colour. */
export interface MarkerKind {
  tone: Tone
  icon?: Component
  text?: string
  /** people are round, places are square */
  round?: boolean
}

export const markerSize = 39
export const chosenSize = 55
export const dotSize = 15

/** The colour that a role has here; a canvas knows no style sheets. */
function colourOf(tone: Tone, name = '--tone-fill') {
  const probe = document.createElement('i')
  probe.dataset.tone = tone
  document.body.append(probe)
  const colour = getComputedStyle(probe).getPropertyValue(name).trim()
  probe.remove()
  return colour
}

function drawIcon(pen: CanvasRenderingContext2D, icon: Component) {
  const holder = document.createElement('div')
  render(h(icon), holder)
  for (const path of holder.querySelectorAll('path')) {
    const lines = new Path2D(path.getAttribute('d')!)
    if (path.closest('[fill="none"]')) pen.stroke(lines)
    else pen.fill(lines)
  }
  render(null, holder)
}

function drawMarker({ tone, icon, text, round }: MarkerKind, size: number, dot: boolean) {
  const density = Math.min(devicePixelRatio || 1, 3)
  const picture = document.createElement('canvas')
  // Room for the shadow.
  picture.width = picture.height = Math.ceil((size + 8) * density)
  const pen = picture.getContext('2d')!
  pen.scale(density, density)
  pen.translate(4 + size / 2, 4 + size / 2)

  const body = (half: number) => {
    pen.beginPath()
    pen.roundRect(-half, -half, half * 2, half * 2, round || dot ? half : half * 0.56)
    pen.fill()
  }
  pen.shadowColor = 'rgb(13 22 34 / 35%)'
  pen.shadowBlur = 4 * density
  pen.shadowOffsetY = density
  pen.fillStyle = colourOf(tone, '--on-fill')
  body(size / 2 - 1)
  pen.shadowColor = 'transparent'
  pen.fillStyle = colourOf(tone)
  body(size / 2 - (dot ? 3 : 3.5))

  pen.fillStyle = pen.strokeStyle = colourOf(tone, '--on-fill')
  if (dot) return picture
  if (text) {
    pen.font = `600 ${size * 0.46}px sans-serif`
    pen.textAlign = 'center'
    pen.textBaseline = 'middle'
    pen.fillText(text, 0, size * 0.03)
  } else if (icon) {
    const scale = (size * 0.56) / 24
    pen.scale(scale, scale)
    pen.translate(-12, -12)
    Object.assign(pen, { lineWidth: 2.4, lineCap: 'round', lineJoin: 'round' })
    drawIcon(pen, icon)
  }
  return picture
}

const pictures = new WeakMap<MarkerKind, Map<number, HTMLCanvasElement | ImageBitmap>>()

/** Each look is drawn once. */
export function markerPicture(kind: MarkerKind, size: number) {
  const known = pictures.get(kind) ?? new Map<number, HTMLCanvasElement | ImageBitmap>()
  pictures.set(kind, known)
  const ready = known.get(size)
  if (ready) return ready
  const picture = drawMarker(kind, size, size === dotSize)
  known.set(size, picture)
  // A canvas is copied each time it is drawn, a bitmap isn't.
  createImageBitmap(picture).then((bitmap) => known.set(size, bitmap), () => {})
  return picture
}
