/*
 * Loads a provider's profile as soon as it is called, and hands out `load` so that a page can try
 * again after a failure.
 */
import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'
import { useLoaded } from '@/components/useLoaded'
import type { ProviderProfile } from './providerRecords'

/** A provider's profile; the account's own one unless told. */
export function useProvider(servicespid = account().servicespId) {
  const { value: provider, failed, load } = useLoaded(() =>
    callServer<ProviderProfile>('searchServerspBySericespId_Api', { servicespid }, { busy: '加载中', needsData: true }))
  // Not awaited: the caller gets its values at once, before the answer is there.
  void load()
  return { servicespid, provider, failed, load }
}
