import type { OrderKind } from '@/domain/orderKinds'
import type { StateTone } from '@/domain/stateTone'

/** The roles whose colours `data-tone` gives, see `tokens.css`. */
export type Tone = 'quiet' | 'primary' | 'good' | 'warn' | 'danger' | 'teal' | OrderKind['key'] | StateTone
