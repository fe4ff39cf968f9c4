/** Deployment settings for web pages outside the platform. A feature whose `host` URL is empty is not offered. */
export const medicineSettings = {
  /** The base URL and API key of the mobile web map that searches for pharmacies around a position. */
  map: { host: '', key: '' },
  /** Base URLs of the medicine video page, each paired with a substring of the platform's URL. The last match wins. */
  videoHosts: [
    ['dev-msa', ''],
    ['test-msa', ''],
    ['hd-msa', ''],
    ['rel-msa', ''],
  ] as [platform: string, host: string][],
};
