import { useMemo } from 'react';
import { useHeader } from '../../trelliskit/screens/header';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useBottomInset } from '../../trelliskit/views';
import { HtmlView } from '../../trelliskit/web/htmlView';
import { originalPrescriptionHtml } from './template';

export function OriginalPrescriptionPage({ route }: ScreenProps<'OriginalPrescriptionPage'>) {
  const service = useService();
  const bottomInset = useBottomInset();
  const { prescriptionInfo } = route.params;
  const html = useMemo(
    () => originalPrescriptionHtml(service, prescriptionInfo),
    [service, prescriptionInfo],
  );
  useHeader({ title: '原始处方' });
  return <HtmlView html={html} javaScriptEnabled label="原始处方" style={{ paddingBottom: bottomInset }} />;
}
