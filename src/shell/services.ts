import type { ComponentType } from 'react';
import type { LaunchRecord } from '../trelliskit/session';

export type ServiceRoot = ComponentType<{ Parmas: LaunchRecord }>;

/** Where each service's code is. It is loaded when the service is first opened. */
export const services: Record<string, () => Promise<ServiceRoot>> = {
  bindCard: async () => (await import('../BindCard')).BindCardRoot,
  Mine_ManageMember: async () => (await import('../Mine')).ManageMemberRoot,
  ServiceAgreement: async () => (await import('../Agreement')).AgreementRoot,
  PrivacyPolicy: async () => (await import('../Agreement')).AgreementRoot,
  Scan_reports: async () => (await import('../ScanReports')).ScanReportsRoot,
};
