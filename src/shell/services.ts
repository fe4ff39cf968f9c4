import type { ComponentType } from 'react';
import type { LaunchRecord } from '../trelliskit/session';

export type ServiceRoot = ComponentType<{ Parmas: LaunchRecord }>;

/** Where each service's code is. It is loaded when the service is first opened. */
export const services: Record<string, () => Promise<ServiceRoot>> = {
  bindCard: async () => (await import('../services/bindCard')).BindCardRoot,
  Mine_ManageMember: async () => (await import('../services/Mine_ManageMember')).ManageMemberRoot,
  ServiceAgreement: async () => (await import('../services/PrivacyPolicy')).AgreementRoot,
  PrivacyPolicy: async () => (await import('../services/PrivacyPolicy')).AgreementRoot,
  Scan_reports: async () => (await import('../reports/viewer')).ScanReportsRoot,
};
