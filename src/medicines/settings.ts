/** What a deployment says of pages beside the platform. What has no host isn't offered. */
export const medicineSettings = {
  /** The mobile web map that looks for pharmacies around a position, with the key that it asks for. */
  map: { host: '', key: '' },
  /** Where the page that plays a medicine's video is, by what the platform's address holds; the last one counts. */
  videoHosts: [
    ['dev-msa', ''],
    ['test-msa', ''],
    ['hd-msa', ''],
    ['rel-msa', ''],
  ] as [platform: string, host: string][],
};
