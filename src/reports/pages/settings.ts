import type { Service } from '../../trelliskit/service';

/** Deployment settings for report pages. */
export const reportSettings = {
  /** Base URL for watermarks, logos and stamps. If empty, the platform's URL is used. */
  files: '',
  /** Base URL of the barcode generator. If empty, the platform's URL is used. */
  barcodes: '',
  /** The `hospitalNo` values of the hospitals in the VIROM group. These hospitals share their report layouts. */
  viromHospitalNos: [] as string[],
};

export const baseUrlOf = ({ launchText }: Service, name: 'files' | 'barcodes'): string =>
  reportSettings[name] || launchText('msaHost');
