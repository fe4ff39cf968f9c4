import type { Service } from '../../trelliskit/service';

/** What a deployment says of report pages. */
export const reportSettings = {
  /** Host of watermarks, logos and stamps; the platform's own when empty. */
  files: '',
  /** Host of the service that draws barcodes; the platform's own when empty. */
  barcodes: '',
  /** Numbers of the hospitals in the VIROM group. */
  virom: [] as string[],
};

export const hostOf = ({ launchText }: Service, name: 'files' | 'barcodes'): string =>
  reportSettings[name] || launchText('msaHost');
