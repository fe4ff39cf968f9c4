/** Deployment settings for web pages outside the platform. A feature whose `host` URL is empty is not offered. */
export const medicineSettings = {
  /** The base URL and API key of the map website that is used to find nearby pharmacies. */
  map: { host: '', key: '' },
  /**
   * The base URL of the medicine video page for each environment. An entry matches if the platform's URL (`msaHost`)
   * contains the entry's first string. The last matching entry is used.
   */
  videoHosts: [
    ['dev-msa', ''],
    ['test-msa', ''],
    ['hd-msa', ''],
    ['rel-msa', ''],
  ] as [platform: string, host: string][],
};
