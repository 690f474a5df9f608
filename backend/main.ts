/*
 * Starts the back-end from the command line and prints its address, the sample accounts and how to
 * reach the switches.
 */
import { fileURLToPath } from 'node:url'
import { sampleAccounts, samplePassword } from './areas/accounts'
import { startBackend } from './server'

const { PORT, HOST: host } = process.env
const dist = fileURLToPath(new URL('../dist-local', import.meta.url))

/**
 * Port 8080 is only a first try: if it is taken and PORT is unset, a second start names no port. A
 * PORT that was asked for is never replaced.
 */
const backend = await startBackend({ port: Number(PORT ?? 8080), host, dist }).catch((failure) => {
  if (PORT || failure.code !== 'EADDRINUSE') throw failure
  return startBackend({ host, dist })
}).catch((failure) => {
  console.error(`The settings PORT and HOST name no free address of this machine: ${failure.message}`)
  process.exit(1)
})

const phoneOf = new Map(backend.state.accounts.map(({ accId, accPhone }) => [accId, accPhone]))
/**
 * Full-width spaces fill names to five signs, as wide as the Chinese ones, which keeps the phone
 * numbers in line.
 */
const rows = sampleAccounts.map(({ id, name, person, shows }) =>
  `  ${name.padEnd(12)}${person}${'　'.repeat(5 - person.length)}${phoneOf.get(id)}  ${shows}`)
console.log(`
  ${backend.url}

${rows.join('\n')}

  密码 ${samplePassword}，短信验证码显示在这里
  测试开关 curl ${backend.url}/control
`)
