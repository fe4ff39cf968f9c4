import { useMemo } from 'react';
import { useHeader } from '../../trelliskit/screens/header';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { HtmlView } from '../../trelliskit/web/htmlView';
import { originalPrescription } from './sheet';

/** The sheet that stands behind an online order. */
export function OriginalPrescriptionPage({ route }: ScreenProps<'OriginalPrescriptionPage'>) {
  const { prescriptionInfo } = route.params;
  const html = useMemo(() => originalPrescription(prescriptionInfo), [prescriptionInfo]);
  useHeader({ title: '原始处方' });
  return <HtmlView html={html} scripts label="原始处方" />;
}
