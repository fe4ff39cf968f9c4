/** Deployment settings for web pages outside the platform. A feature whose `host` URL is empty is not offered. */
export const medicineSettings = {
  /** The base URL and API key of the mobile web map that searches for pharmacies around a position. */
  map: { host: '', key: '' },
  /**
   * Base URLs of the medicine video page. The last entry whose first string occurs in the platform's URL (`msaHost`) is
   * used.
   */
  videoHosts: [
    ['dev-msa', ''],
    ['test-msa', ''],
    ['hd-msa', ''],
    ['rel-msa', ''],
  ] as [platform: string, host: string][],
};
