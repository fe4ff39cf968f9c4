/** Deployment settings for web pages outside the platform. A page is not offered if its base URL is empty. */
export const medicineSettings = {
  /** The base URL and API key of the map website that is used to find nearby pharmacies. */
  map: { host: '', key: '' },
  /**
   * Pairs of an environment name and the base URL of that environment's medicine video page. The app uses the last pair
   * whose name appears in the platform's URL (`msaHost`).
   */
  videoHosts: [
    ['dev-msa', ''],
    ['test-msa', ''],
    ['hd-msa', ''],
    ['rel-msa', ''],
  ] as [platform: string, host: string][],
};
