import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import icons from 'unplugin-icons/vite'
import { loadEnv, type Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import packageJson from './package.json' with { type: 'json' }

/** Only the app itself and the servers of the settings may be reached. */
function contentPolicy(mode: string): Plugin {
  const settings = Object.values(loadEnv(mode, process.cwd(), 'VITE_'))
  const servers = [...new Set(settings.flatMap((value) => value.match(/^https?:\/\/[^/{]+/)?.[0] ?? []))].join(' ')
  const policy = [
    "default-src 'self'",
    "script-src 'self' 'wasm-unsafe-eval'",
    "style-src 'self' 'unsafe-inline'",
    `img-src 'self' data: blob: ${servers}`,
    `media-src 'self' blob: ${servers}`,
    `connect-src 'self' data: blob: ${servers}`,
    `frame-src 'self' ${servers}`,
    "worker-src 'self' blob:",
    "font-src 'self' data:",
    "object-src 'none'",
    "base-uri 'none'",
  ]
  return {
    name: 'content-policy',
    transformIndexHtml: (html, context) =>
      context.server ? html.replace(/.*%CSP%.*\n/, '') : html.replace('%CSP%', policy.join('; ').replace(/ +(;|$)/g, '$1')),
  }
}

/**
 * What the first screen needs comes in one file, what the home screen needs besides in another: on a slow
 * network dozens of small ones take longer. `main.ts` itself must stay out, it waits for parts of its own.
 */
const firstScreens = [
  { name: 'start', test: /[\\/](App|LoginScreen)\.vue|[\\/]start[\\/]launch\.ts/, priority: 2 },
  { name: 'home', test: /[\\/]HomeScreen\.vue/, priority: 1 },
]

export default defineConfig(({ mode }) => ({
  plugins: [vue(), icons({ compiler: 'vue3', scale: 1 }), contentPolicy(mode)],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  define: { __APP_VERSION__: JSON.stringify(packageJson.version), __VUE_OPTIONS_API__: 'false' },
  build: { target: 'es2022', chunkSizeWarningLimit: 900, rolldownOptions: { output: { codeSplitting: { groups: firstScreens } } } },
  server: { proxy: { '^/(internetmgr|web|phone|protocol\\d)': process.env.BACKEND ?? 'http://localhost:8080' } },
  test: { include: ['src/**/*.test.ts', 'backend/**/*.test.ts', 'scripts/**/*.test.mjs'], environment: 'node' },
}))
