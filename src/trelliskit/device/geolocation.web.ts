export const geolocation: Pick<Geolocation, 'getCurrentPosition'> | undefined =
  globalThis.navigator?.geolocation;
