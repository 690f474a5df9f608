import type { OrderKind } from '@/domain/orderKinds'

/** The roles whose colours `data-tone` gives, see `tokens.css`. */
export type Tone = 'quiet' | 'primary' | 'good' | 'warn' | 'danger' | 'teal' | OrderKind['key']
