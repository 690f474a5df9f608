import type { CapacitorConfig } from '@capacitor/cli'

const config: CapacitorConfig = {
  appId: 'cn.example.securityservice',
  appName: '汐棠云',
  webDir: 'dist',
  appendUserAgent: 'XitangyunApp',
  ios: { contentInset: 'never', backgroundColor: '#288EFF' },
  android: { backgroundColor: '#288EFF', minWebViewVersion: 111 },
  // What older web views of Android show in place of the app. An iPhone has none, and could take a refused link for a failure.
  server: process.argv.includes('ios') ? {} : { errorPath: 'old-phone.html' },
  // White signs on the blue title bars.
  plugins: { SystemBars: { style: 'DARK' } },
}

export default config
