// Makes the three alarm sounds. Needs the `lame` encoder.
import { execFileSync } from 'node:child_process'
import { mkdirSync } from 'node:fs'

const rate = 44100
const folder = new URL('../public/static/wav-file/', import.meta.url)

/** Overtones carry a tone through a phone's small speaker; each entry is the strength of the next one. */
const siren = [1, 0.5, 0.35, 0.2]
const bell = [1, 0.35, 0.12]
const soft = [1, 0.15]

/**
 * Eight quarter-second notes without a gap, 880 and 1175 Hz by turns, make two seconds; fade 0
 * keeps them from dying away.
 */
const urgent = Array.from({ length: 8 }, (_, i) => (
  { at: i * 0.25, length: 0.25, pitch: i % 2 ? 1175 : 880, tone: siren, fade: 0 }
))
const order = [
  { at: 0, length: 0.9, pitch: 1047, tone: bell, fade: 5 },
  { at: 0.2, length: 0.9, pitch: 1319, tone: bell, fade: 5 },
  { at: 0.4, length: 1.1, pitch: 1568, tone: bell, fade: 4 },
]
const notice = [
  { at: 0, length: 0.5, pitch: 1175, tone: soft, fade: 9 },
  { at: 0.12, length: 0.68, pitch: 880, tone: soft, fade: 7 },
]

/**
 * Sums the notes into one buffer that lasts until the latest end: for order 0.4 + 1.1 = 1.5
 * seconds, or 66150 samples. Overlapping notes may add up beyond 1, which wav scales back.
 */
function play(notes) {
  const seconds = Math.max(...notes.map(note => note.at + note.length))
  const samples = new Float32Array(Math.round(seconds * rate))
  for (const { at, length, pitch, tone, fade } of notes) {
    const first = Math.round(at * rate)
    const last = Math.min(samples.length, first + Math.round(length * rate))
    for (let i = first; i < last; i++) {
      const t = (i - first) / rate
      // Rises over the first 6 ms and falls over the last 20 ms, as a wave cut off abruptly would
      // click.
      const edge = Math.min(1, t / 0.006, (length - t) / 0.02)
      const wave = tone.reduce((sum, strength, n) => sum + strength * Math.sin(2 * Math.PI * pitch * (n + 1) * t), 0)
      samples[i] += wave * edge * Math.exp(-fade * t)
    }
  }
  return samples
}

/**
 * Puts a 44-byte header before 16-bit mono PCM; two bytes a sample make rate * 2 bytes a second.
 */
function wav(samples, loudness) {
  const peak = samples.reduce((max, sample) => Math.max(max, Math.abs(sample)), 0)
  const file = Buffer.alloc(44 + samples.length * 2)
  file.write('RIFF', 0)
  file.writeUInt32LE(file.length - 8, 4)
  file.write('WAVEfmt ', 8)
  file.writeUInt32LE(16, 16)
  file.writeUInt16LE(1, 20)
  file.writeUInt16LE(1, 22)
  file.writeUInt32LE(rate, 24)
  file.writeUInt32LE(rate * 2, 28)
  file.writeUInt16LE(2, 32)
  file.writeUInt16LE(16, 34)
  file.write('data', 36)
  file.writeUInt32LE(samples.length * 2, 40)
  // Divided by the peak, the loudest sample lands on the wanted loudness: 0.9 gives 29490 of
  // 32767.
  samples.forEach((sample, i) => file.writeInt16LE(Math.round((sample / peak) * loudness * 32767), 44 + i * 2))
  return file
}

/**
 * The lone '-' makes lame read the WAV from standard input. A failing lame throws, and the sounds
 * after it are not made.
 */
function save(name, notes, loudness) {
  const output = new URL(name, folder).pathname
  execFileSync('lame', ['--quiet', '-m', 'm', '-b', '96', '-', output], { input: wav(play(notes), loudness) })
}

mkdirSync(folder, { recursive: true })
save('alarm0.mp3', urgent, 0.9)
save('alarm1.mp3', order, 0.85)
save('alarm3.mp3', notice, 0.6)
