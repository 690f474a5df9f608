/* What each sample camera sees: boxes and people on a floor, in metres, through a small projector. */
const width = 640
const height = 360

/**
 * Returns a function that projects a point in metres to [pixel x, pixel y, depth]. Yaw turns the
 * camera about the vertical and a positive pitch tilts it down. From [0, 2, 0] with yaw and pitch
 * 0, the point (1, 2, 4) lies 1 across and 4 ahead, so it lands at x = 320 + 1 / 4 * 360 = 410, y
 * = 180.
 */
function lens({ at, yaw = 0, pitch = 0.4, zoom = 1 }) {
  const [sy, cy, sp, cp] = [Math.sin(yaw), Math.cos(yaw), Math.sin(pitch), Math.cos(pitch)]
  const focus = 360 * zoom
  return (x, y, z) => {
    const [dx, dy, dz] = [x - at[0], y - at[1], z - at[2]]
    const across = dx * cy - dz * sy
    const ahead = dx * sy + dz * cy
    // The lower limit keeps points beside or behind the camera from dividing by zero or flipping
    // to the other side of the picture.
    const depth = Math.max(0.12, ahead * cp - dy * sp)
    const up = dy * cp + ahead * sp
    return [width / 2 + (across / depth) * focus, height / 2 - (up / depth) * focus, depth]
  }
}

/**
 * Takes six hex digits and scales each channel, held to 0..255: 'd9483b' at 0.84 becomes
 * rgb(182,60,50). Boxes and people pass through here, whereas area() and floor() take a finished
 * CSS colour.
 */
const shade = (colour, light) => {
  const parts = colour.match(/\w\w/g).map((part) => Math.max(0, Math.min(255, Math.round(parseInt(part, 16) * light))))
  return `rgb(${parts.join()})`
}

/**
 * Makes the drawing tools for one canvas and camera. Nothing is sorted by depth: what is painted
 * later covers what is there, so callers have to paint from far to near.
 */
function painter(context, see, at) {
  const area = (points, fill) => {
    context.fillStyle = fill
    context.beginPath()
    // On an empty path lineTo() acts as moveTo(), so the first point needs no special case.
    for (const point of points) context.lineTo(...see(...point).slice(0, 2))
    context.closePath()
    context.fill()
  }
  /** A box standing at x, y, z with its size; only the faces turned to the camera. */
  const box = (x, y, z, w, h, d, colour) => {
    // Each face is painted only if the camera lies beyond it on that side, so the visible faces of
    // one box do not cover each other. Fixed shades per direction stand for the light; there is no
    // underside.
    if (at[2] < z) area([[x, y, z], [x + w, y, z], [x + w, y + h, z], [x, y + h, z]], shade(colour, 0.84))
    if (at[2] > z + d) area([[x, y, z + d], [x + w, y, z + d], [x + w, y + h, z + d], [x, y + h, z + d]], shade(colour, 0.84))
    if (at[0] < x) area([[x, y, z], [x, y, z + d], [x, y + h, z + d], [x, y + h, z]], shade(colour, 0.66))
    if (at[0] > x + w) area([[x + w, y, z], [x + w, y, z + d], [x + w, y + h, z + d], [x + w, y + h, z]], shade(colour, 0.72))
    if (at[1] > y + h) area([[x, y + h, z], [x + w, y + h, z], [x + w, y + h, z + d], [x, y + h, z + d]], shade(colour, 1.04))
  }
  const floor = (x, z, w, d, colour) => area([[x, 0, z], [x + w, 0, z], [x + w, 0, z + d], [x, 0, z + d]], colour)
  const limb = (from, to, thick, colour) => {
    const [ax, ay, depth] = see(...from)
    const [bx, by] = see(...to)
    context.strokeStyle = colour
    context.lineCap = 'round'
    // Thickness is in metres and scaled by the depth of the starting end: 0.15 at depth 3 is 18
    // pixels.
    context.lineWidth = (thick * 360) / depth
    context.beginPath()
    context.moveTo(ax, ay)
    context.lineTo(bx, by)
    context.stroke()
  }
  /** A walking or (step = 0) standing person, heading along (hx, hz). */
  const person = (x, z, { step = 0, hx = 1, hz = 0, coat = '3f6ea8', legs = '2c313a', hair = '241f1d', skin = 'd9a987', load }) => {
    // The feet swing up to 0.3 m along the heading, timed by step, for which the scenes pass the
    // clip's time.
    const swing = Math.sin(step * 6.5) * (step ? 0.3 : 0)
    // A tenth of a metre sideways, at right angles to the heading: walking towards the camera with
    // hx 0, hz -1 gives [0.1, 0]. Legs and arms are set off by multiples of it.
    const [sx, sz] = [-hz * 0.1, hx * 0.1]
    const [px, py, depth] = see(x, 0, z)
    context.fillStyle = 'rgb(0 0 0 / 22%)'
    context.beginPath()
    // The shadow's end angle of 7 is more than a full turn, so the ellipse is closed.
    context.ellipse(px + 5, py, 150 / depth, 52 / depth, 0, 0, 7)
    context.fill()
    // The order is legs, one arm, body, other arm, head, hair, so that each part overlaps the one
    // before it.
    for (const side of [1, -1]) limb([x + sx * side, 0.88, z + sz * side], [x + hx * swing * side + sx * side, 0.05, z + hz * swing * side + sz * side], 0.15, shade(legs, side > 0 ? 1 : 0.8))
    limb([x - sx * 2, 1.38, z - sz * 2], [x - sx * 2.4 - hx * swing * 0.8, 0.86, z - sz * 2.4 - hz * swing * 0.8], 0.11, shade(coat, 0.75))
    limb([x, 1.34, z], [x, 0.95, z], 0.36, shade(coat, 1))
    limb([x + sx * 2, 1.38, z + sz * 2], [x + sx * 2.4 + hx * swing * 0.8, 0.86, z + sz * 2.4 + hz * swing * 0.8], 0.11, shade(coat, 0.86))
    limb([x, 1.6, z], [x + hx * 0.02, 1.62, z], 0.22, shade(skin, 1))
    limb([x - hx * 0.03, 1.69, z - hz * 0.03], [x + hx * 0.02, 1.69, z], 0.2, shade(hair, 1))
    // Whatever is carried is held 0.3 m ahead and painted last, over the body.
    if (load) box(x + hx * 0.3 - 0.2, 0.95, z + hz * 0.3 - 0.2, 0.42, 0.32, 0.4, load)
  }
  // A car lies lengthwise along z with its lamps at the near end. Shadow, wheels, body, windows,
  // roof and lamps follow one another because each covers part of the previous one.
  const car = (x, z, colour, long = 4.3) => {
    floor(x - 0.12, z - 0.12, 1.95, long + 0.24, 'rgb(0 0 0 / 28%)')
    for (const wheel of [0.55, long - 1.15]) box(x - 0.02, 0, z + wheel, 1.78, 0.6, 0.62, '1b1d20')
    box(x, 0.28, z, 1.74, 0.56, long, colour)
    box(x + 0.14, 0.84, z + long * 0.24, 1.46, 0.5, long * 0.52, '25313d')
    box(x + 0.2, 1.32, z + long * 0.3, 1.34, 0.05, long * 0.4, colour)
    for (const lamp of [0.08, 1.3]) box(x + lamp, 0.55, z - 0.01, 0.36, 0.14, 0.02, 'f4efd8')
  }
  return { area, box, floor, person, car, context, see }
}

let seed = 5
/**
 * A repeatable random number between 0 and 1. Each call moves the shared seed on, so adding or
 * removing a call in a room changes everything drawn at random after it.
 */
const chance = () => (seed = (seed * 16807) % 2147483647) / 2147483647
const pick = (list) => list[Math.floor(chance() * list.length)]

const goods = ['d9483b', 'e9a63a', '4a9a5c', '3b78c2', 'efe6d4', '8a4fa0', 'e07f9c', '58b4b8']
/**
 * Goods run along the longer side. A shelf that is wider than deep shows them on its near face
 * only; one running away from the camera gets them on both sides, and box() leaves out the faces
 * turned away.
 */
function shelf({ box }, x, z, w, d, levels = 4, colours = goods) {
  box(x, 0, z, w, levels * 0.42 + 0.06, d, 'c9ced3')
  for (let level = 0; level < levels; level++) {
    const along = w > d
    for (let place = 0.05; place < (along ? w : d) - 0.2; place += 0.21) {
      // At most 0.33 m, which stays below the 0.42 m between levels.
      const tall = 0.2 + chance() * 0.13
      if (along) box(x + place, 0.1 + level * 0.42, z - 0.04, 0.19, tall, 0.05, pick(colours))
      else for (const side of [-0.04, w]) box(x + side, 0.1 + level * 0.42, z + place, 0.05, tall, 0.19, pick(colours))
    }
  }
}

/** How far along its way something is, from 0 to 1, between two moments of the clip. */
const way = (time, from, until) => (time - from) / (until - from)

/**
 * The shop without its counter, shared by two scenes. The counter is left to move(), because the
 * shopkeeper stands behind it and has to be painted first.
 */
function shopRoom(paint) {
  const { floor, area, box } = paint
  floor(-6, -3, 12, 13, '#cfc9bd')
  for (let x = -6; x < 6; x += 0.8) floor(x, -3, 0.02, 13, '#b9b2a4')
  for (let z = -3; z < 10; z += 0.8) floor(-6, z, 12, 0.02, '#b9b2a4')
  area([[-6, 0, 9], [6, 0, 9], [6, 3.6, 9], [-6, 3.6, 9]], '#dedbd2')
  area([[-6, 0, -3], [-6, 0, 9], [-6, 3.6, 9], [-6, 3.6, -3]], '#cbc7bd')
  area([[6, 0, -3], [6, 0, 9], [6, 3.6, 9], [6, 3.6, -3]], '#d3cfc5')
  area([[1.4, 0, 8.98], [4.2, 0, 8.98], [4.2, 2.4, 8.98], [1.4, 2.4, 8.98]], '#a9c8d8')
  area([[2.77, 0, 8.97], [2.83, 0, 8.97], [2.83, 2.4, 8.97], [2.77, 2.4, 8.97]], '#6f7d86')
  area([[1.4, 2.5, 8.98], [4.2, 2.5, 8.98], [4.2, 2.9, 8.98], [1.4, 2.9, 8.98]], '#2f8a58')
  shelf(paint, -5.9, 0, 0.5, 8.6, 5)
  shelf(paint, -4.4, 8.4, 5, 0.5, 5)
  shelf(paint, -3.4, 2.6, 0.9, 4.6, 3)
  shelf(paint, -0.6, 2.6, 0.9, 4.6, 3)
  box(4.6, 0, 0, 1.3, 2.1, 0.6, 'b9c6cf')
}
function counter({ box }) {
  box(2.3, 0, 1.4, 0.8, 0.95, 3, 'b98a5c')
  box(2.25, 0.95, 1.35, 0.9, 0.05, 3.1, 'e7dccb')
  box(2.5, 1, 2.5, 0.12, 0.36, 0.5, '23282e')
  box(2.4, 1, 3.4, 0.4, 0.22, 0.5, 'd9483b')
}

/**
 * A scene has a camera, a room that is painted once and kept, and a move() that paints what
 * changes at a given second of the clip. Rooms may use chance(); move() must give the same picture
 * for the same time.
 */
const scenes = {
  counter: {
    camera: { at: [-0.6, 3.1, -1.4], yaw: 0.52, pitch: 0.5, zoom: 1.05 },
    room: shopRoom,
    move(paint, time) {
      const bought = time > 3.4 && time < 6.8
      // The customer walks from z 8.4 to 2.8 in the first 3.4 s, stands at the counter until 6.8 s
      // and is back at 8.4 when the clip ends at 10 s.
      const z = time < 3.4 ? 8.4 - way(time, 0, 3.4) * 5.6 : bought ? 2.8 : 2.8 + way(time, 6.8, 10) * 5.6
      // The sway has factors of about 2π / 10 and 4π / 10, so it completes whole turns in ten
      // seconds and the clip can loop without a jump.
      paint.person(3.75 + Math.sin(time * 0.63) * 0.08, 2.9 + Math.sin(time * 1.26) * 0.1, { coat: '2f8a58', hx: -1 })
      counter(paint)
      // Painted after the counter because the customer stands on the camera's side of it. The sign
      // of time - 5 turns the walk from towards the camera to away from it.
      if (time > 0.15) paint.person(1.7, z, { step: bought ? 0 : time, hx: bought ? 1 : 0, hz: bought ? 0 : Math.sign(time - 5), coat: 'b4473e' })
    },
  },
  shop: {
    camera: { at: [4.9, 3.4, -2.2], yaw: -0.56, pitch: 0.44, zoom: 0.92 },
    room: shopRoom,
    // Seen from the other side, both people are beyond the counter, so it is painted last.
    move(paint, time) {
      paint.person(1.1, 7.9 - time * 0.78, { step: time, hx: 0, hz: -1, coat: '4d5f86' })
      paint.person(3.7, 2.6 + Math.sin(time * 1.26) * 0.1, { coat: '2f8a58', hx: -1 })
      counter(paint)
    },
  },
  warehouse: {
    camera: { at: [0.4, 4.3, -2.6], yaw: 0.06, pitch: 0.4 },
    room(paint) {
      const { floor, area, box } = paint
      floor(-8, -3, 16, 20, '#9a9d9c')
      for (const x of [-1.75, 1.65]) floor(x, -3, 0.1, 20, '#d8b13a')
      area([[-8, 0, 16], [8, 0, 16], [8, 6, 16], [-8, 6, 16]], '#b7bcc0')
      area([[-1.5, 0, 15.9], [1.5, 0, 15.9], [1.5, 3.4, 15.9], [-1.5, 3.4, 15.9]], '#7c8a94')
      for (let y = 0.3; y < 3.4; y += 0.3) area([[-1.5, y, 15.8], [1.5, y, 15.8], [1.5, y + 0.04, 15.8], [-1.5, y + 0.04, 15.8]], '#65727b')
      // Racks go from the far end to the near one, so nearer ones cover those behind.
      for (let z = 13; z >= 0; z -= 2.6) for (const x of [-4.2, 2.2]) {
        for (let level = 0; level < 3; level++) {
          box(x, level * 1.35, z, 2, 0.09, 2.4, 'd9722e')
          for (const [dx, dz] of [[1.05, 1.3], [0.08, 1.3], [1.05, 0.1], [0.08, 0.1]]) {
            // About one place in six stays empty; the rest get a carton of random height and
            // colour.
            if (chance() > 0.16) box(x + dx, level * 1.35 + 0.09, z + dz, 0.84, 0.55 + chance() * 0.5, 0.95, pick(['b98d5e', 'c49a6b', 'a87c4f', 'd0ccc2']))
          }
        }
        for (const dx of [0, 1.92]) box(x + dx, 0, z, 0.08, 4, 0.08, '2f5f9e')
      }
    },
    move(paint, time) {
      // Walks from z 13.6 to 1.1 over the ten seconds; the second person is nearer for part of the
      // way and goes from z 1 to 10 between seconds 4 and 10.
      paint.person(0.5, 13.6 - time * 1.25, { step: time, hx: 0, hz: -1, coat: 'e08a2b', load: 'c49a6b' })
      if (time > 4) paint.person(-0.9, 1 + way(time, 4, 10) * 9, { step: time, hx: 0, hz: 1, coat: '46607c' })
    },
  },
  gate: {
    camera: { at: [-3.6, 5.2, -6], yaw: 0.3, pitch: 0.34, zoom: 0.95 },
    room(paint) {
      const { floor, area, box, context } = paint
      const sky = context.createLinearGradient(0, 0, 0, 120)
      sky.addColorStop(0, '#a9c6df')
      sky.addColorStop(1, '#dfe8ec')
      context.fillStyle = sky
      // The sky fills the whole picture first; the ground and houses then cover its lower part.
      context.fillRect(0, 0, width, height)
      floor(-40, -6, 90, 60, '#7f8587')
      floor(-40, 16, 90, 2.4, '#b8b5aa')
      for (let x = -16; x < 30; x += 6.4) box(x, 0, 19, 6, 5 + chance() * 4, 4, pick(['c7b9a4', 'a9b3b8', 'cbbfb5', 'b6a392']))
      for (let x = -15; x < 30; x += 1.6) box(x, 1.4, 18.9, 0.9, 1.2, 0.06, '5d7383')
      for (let x = -12; x < 28; x += 7) {
        box(x, 0, 16.6, 0.24, 2, 0.24, '6b5138')
        box(x - 1, 1.9, 15.8, 2.2, 1.9, 1.8, '5c8a4e')
      }
      for (let x = -4; x <= 12; x += 2.7) floor(x, 2, 0.1, 5, '#e7e7e2')
      for (let x = -30; x < 40; x += 3) floor(x, 11.4, 1.6, 0.14, '#e7e7e2')
      paint.car(-3.5, 2.3, 'b9bec3')
      paint.car(1.9, 2.4, '8f2f2c')
      paint.car(7.3, 2.2, '3d5878')
      area([[-40, 0, -5], [-6, 0, -5], [-6, 0, 0], [-40, 0, 0]], '#6f9160')
    },
    move(paint, time) {
      if (time > 1 && time < 5.4) {
        // Crosses from x -16 to 26 in 4.4 s. It is put together from boxes here because
        // paint.car() lies along z, while this one drives along x.
        const x = -16 + way(time, 1, 5.4) * 42
        paint.floor(x - 0.1, 9, 4.5, 1.9, 'rgb(0 0 0 / 28%)')
        for (const wheel of [0.6, 3.1]) paint.box(x + wheel, 0, 9, 0.62, 0.6, 1.75, '1b1d20')
        paint.box(x, 0.28, 9.04, 4.3, 0.58, 1.7, 'e8e8e4')
        paint.box(x + 0.9, 0.86, 9.16, 2.3, 0.5, 1.44, '25313d')
      }
      // Painted last: at z 0.2 this person passes in front of the parked cars, which begin at z
      // 2.2.
      paint.person(-8 + time * 1.9, 0.2, { step: time, coat: 'd6a23a' })
    },
  },
  passage: {
    camera: { at: [1, 3.1, -1.6], yaw: -0.13, pitch: 0.36 },
    night: true,
    room({ floor, area, box }) {
      floor(-2.2, -2, 4.4, 20, '#8d8d8d')
      for (let z = -2; z < 18; z += 1.1) floor(-2.2, z, 4.4, 0.03, '#757575')
      area([[-2.2, 0, -2], [-2.2, 0, 17], [-2.2, 4, 17], [-2.2, 4, -2]], '#9b9b9b')
      area([[2.2, 0, -2], [2.2, 0, 17], [2.2, 4, 17], [2.2, 4, -2]], '#a6a6a6')
      for (let y = 0.35; y < 4; y += 0.35) for (const x of [-2.19, 2.19]) area([[x, y, -2], [x, y, 17], [x, y + 0.02, 17], [x, y + 0.02, -2]], '#858585')
      area([[-2.2, 0, 15], [2.2, 0, 15], [2.2, 4, 15], [-2.2, 4, 15]], '#5a5a5a')
      area([[-2.18, 0, 6], [-2.18, 0, 7.3], [-2.18, 2.3, 7.3], [-2.18, 2.3, 6]], '#616161')
      area([[-2.17, 1, 6.15], [-2.17, 1, 6.25], [-2.17, 1.15, 6.25], [-2.17, 1.15, 6.15]], '#f2f2f2')
      box(1.3, 0, 8, 0.85, 1.2, 0.9, '757575')
      box(1.3, 0, 6.6, 0.85, 1.2, 0.9, '8a8a8a')
      box(-2.1, 0, 3, 0.7, 0.5, 0.8, 'b0b0b0')
      box(-2.1, 0.5, 3.1, 0.6, 0.4, 0.6, 'a0a0a0')
    },
    move(paint, time) {
      // Visible from 1.5 to 9 s, coming from z 14.6 to 1.6. All colours are greys, to go with the
      // grey room and the night edge.
      if (time > 1.5 && time < 9) paint.person(-0.3 + Math.sin(time) * 0.2, 14.6 - way(time, 1.5, 9) * 13, { step: time, hx: 0, hz: -1, coat: '4a4a4a', legs: '333333', hair: '1d1d1d', skin: 'e6e6e6' })
    },
  },
  corridor: {
    camera: { at: [0, 2.6, -1], yaw: 0.1, pitch: 0.24 },
    room({ floor, area, box }) {
      floor(-1.6, -2, 3.2, 24, '#a8b0b2')
      for (let z = -2; z < 20; z += 1.2) floor(-1.6, z, 3.2, 0.03, '#98a1a4')
      area([[-1.6, 2.9, -2], [1.6, 2.9, -2], [1.6, 2.9, 20], [-1.6, 2.9, 20]], '#e6e8e6')
      for (let z = 1; z < 20; z += 3.4) area([[-0.5, 2.88, z], [0.5, 2.88, z], [0.5, 2.88, z + 1.2], [-0.5, 2.88, z + 1.2]], '#ffffff')
      for (const [x, colour] of [[-1.6, '#d5d8d3'], [1.6, '#dee0db']]) {
        area([[x, 0, -2], [x, 0, 20], [x, 2.9, 20], [x, 2.9, -2]], colour)
        area([[x, 0, -2], [x, 0, 20], [x, 0.14, 20], [x, 0.14, -2]], '#7c8c94')
        for (let z = 2; z < 18; z += 3.6) area([[x * 0.995, 0, z], [x * 0.995, 0, z + 1], [x * 0.995, 2.1, z + 1], [x * 0.995, 2.1, z]], '#a9794e')
      }
      area([[-1.6, 0, 20], [1.6, 0, 20], [1.6, 2.9, 20], [-1.6, 2.9, 20]], '#b9d2df')
      box(1.05, 0, 4.2, 0.45, 0.45, 0.45, 'e9e4da')
      box(1.12, 0.45, 4.28, 0.3, 0.7, 0.3, '4f8a4e')
    },
    move(paint, time) {
      // Walks away from the camera, from z 1.6 to 17.6, and is absent at both ends of the clip.
      if (time > 0.8 && time < 9.4) paint.person(0.35, 1.6 + way(time, 0.8, 9.4) * 16, { step: time, hx: 0, hz: 1, coat: 'ece9e2', legs: '39465a' })
    },
  },
}

/**
 * The painted room of each scene, by name, so that its frames share one background.
 */
const rooms = new Map()
// Draws one frame and returns it as a PNG data URL: the kept room, then the moving things, then a
// darkened edge. It is put on globalThis so that the script driving the page can call it by scene
// name and time in seconds.
globalThis.drawScene = (name, time) => {
  const { camera, room, move, night } = scenes[name]
  const see = lens(camera)
  const sheet = () => Object.assign(document.createElement('canvas'), { width, height })
  if (!rooms.has(name)) {
    // Starting each room from the same seed makes it look the same whichever scenes were drawn
    // before it.
    seed = 5
    const still = sheet()
    room(painter(still.getContext('2d'), see, camera.at))
    rooms.set(name, still)
  }
  const picture = sheet()
  const context = picture.getContext('2d')
  // The room is copied to a fresh canvas, so moving things never leave marks on the kept one.
  context.drawImage(rooms.get(name), 0, 0)
  move(painter(context, see, camera.at), time)
  // Laid over everything at the end. At night the clear middle shrinks from a radius of 170 to 40
  // pixels and the rim is almost black, as if lit by the camera alone.
  const edge = context.createRadialGradient(width / 2, height / 2, night ? 40 : 170, width / 2, height / 2, night ? 350 : 400)
  edge.addColorStop(0, 'rgb(8 12 18 / 0%)')
  edge.addColorStop(1, night ? 'rgb(4 6 8 / 92%)' : 'rgb(8 12 18 / 46%)')
  context.fillStyle = edge
  context.fillRect(0, 0, width, height)
  return picture.toDataURL('image/png')
}
