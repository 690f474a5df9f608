import type { CapacitorConfig } from '@capacitor/cli'

const config: CapacitorConfig = {
  appId: 'cn.example.securityservice',
  appName: '汐棠云',
  webDir: 'dist',
  ios: { contentInset: 'never', backgroundColor: '#288EFF' },
  android: { backgroundColor: '#288EFF' },
  // White signs on the blue title bars.
  plugins: { SystemBars: { style: 'DARK' } },
}

export default config
