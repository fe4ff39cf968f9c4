/** Deployment settings for web pages outside the platform. A page is not offered if its base URL is empty. */
export const medicineSettings = {
  /** The base URL and API key of the map website that is used to find nearby pharmacies. */
  map: { baseUrl: '', key: '' },
  /**
   * The base URL of the medicine video page in each server environment, as [environment name, base URL]. The app uses
   * the last entry whose environment name appears in the platform's URL (launch parameter `msaHost`).
   */
  videoServers: [
    ['dev-msa', ''],
    ['test-msa', ''],
    ['hd-msa', ''],
    ['rel-msa', ''],
  ] as [environment: string, baseUrl: string][],
};
