/** For unit tests only. Stands in for `localStorage`: its entries are its own keys, as there. */
export const memoryStorage = () => Object.create({
  getItem(this: Record<string, string>, key: string) { return this[key] ?? null },
  setItem(this: Record<string, string>, key: string, value: string) { this[key] = value },
  removeItem(this: Record<string, string>, key: string) { delete this[key] },
})
