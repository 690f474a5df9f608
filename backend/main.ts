import { fileURLToPath } from 'node:url'
import { sampleAccounts, samplePassword } from './accounts'
import { startBackend } from './server'

const backend = await startBackend({
  port: Number(process.env.PORT ?? 8080),
  host: process.env.HOST,
  dist: fileURLToPath(new URL('../dist', import.meta.url)),
})

const rows = sampleAccounts.map(({ name, person, shows }) => `  ${name.padEnd(12)}${person}${'　'.repeat(5 - person.length)}${shows}`)
console.log(`
  ${backend.url}

${rows.join('\n')}

  密码 ${samplePassword}
  测试开关 curl ${backend.url}/control
`)
