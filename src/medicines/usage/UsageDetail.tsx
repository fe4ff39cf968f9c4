import { textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage } from '../../trelliskit/views';
import { AutoHeightHtmlView } from '../../trelliskit/web/autoHeight';
import { hasSectionList } from '../rules';
import { MedicineUsage } from './MedicineUsage';

/** Shows how to take a prescribed medicine. */
export function UsageDetail({ route }: ScreenProps<'UsageDetail'>) {
  const service = useService();
  const { otherParam, hospitalNo } = route.params;
  const { drugCode, drugName, outpatientFlag, patientId, reportNo } = otherParam;
  const navigate = useNavigate();
  useHeader({ title: '用药详情' });
  return (
    <MedicineUsage
      query={{
        drugCode,
        hospitalNo,
        outpatientFlag: textOf(outpatientFlag) || '1',
        patientId,
        reportNo,
      }}
      fallbackName={textOf(drugName)}
      hasSectionList={hasSectionList(service)}
      onOpenGuide={html => navigate('UsageDiscriptionsPage', { html })}
    />
  );
}

/** Shows the hospital's full HTML usage guide for a medicine. */
export function UsageDiscriptionsPage({ route }: { route: { params: { html: string } } }) {
  useHeader({ title: '用药说明' });
  return (
    <ScrollPage>
      <Card>
        <AutoHeightHtmlView htmlString={route.params.html} />
      </Card>
    </ScrollPage>
  );
}
