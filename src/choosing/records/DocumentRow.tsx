import FileText from 'lucide-react-native/icons/file-text';
import { reportTitleOf } from '../../reports';
import { datePart } from '../../trelliskit/rules/dates';
import { diagnosisOf } from '../../trelliskit/rules/diagnosis';
import { fieldsOf, textOf, withoutEmptyFields } from '../../trelliskit/rules/json';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { Card } from '../../trelliskit/views';
import { LinkRow } from '../../trelliskit/views/linkRow';
import type { SelectableRecord } from './selectableRecord';
import type { RecordTab } from './tabs';

interface DocumentRowProps {
  record: SelectableRecord;
  tab: RecordTab;
  sourceModule: string;
}

/** A row for a single document or prescription. The row can be opened but not ticked. */
export function DocumentRow({ record, tab, sourceModule }: DocumentRowProps) {
  const { launchText } = useService();
  const navigate = useNavigate();
  const { reportDateTime, visitDateTime, recipeBillTime, deptName, ...otherFields } = fieldsOf(record);
  const openReport = () => {
    const { hospitalNo, patientId, visitId } = record;
    const reportRecord = {
      ...record,
      // The platform may leave out the type, because the list was requested by type.
      ...(!textOf(otherFields.reportType) && { reportType: String(tab.reportType) }),
      treatmentPlat: tab.kind === 'orderDocuments' ? '' : '2',
      molevmedical: '1',
    };
    navigate('Scanreport', {
      records: [reportRecord],
      sourceModule,
      query: { pageNum: '1', pageSize: '20', hospitalNo, patientId, visitId },
    });
  };
  const openPrescription = () =>
    navigate('OriginalPrescriptionPage', {
      prescriptionInfo: {
        ...record,
        recipeDetailVos: otherFields.recipeDetails,
        hospitalNo: launchText('hospitalNo'),
      },
    });
  const reportTitle = reportTitleOf({ reportType: tab.reportType, ...withoutEmptyFields(record) });
  const isPrescription = tab.kind === 'prescriptions';
  const documentTime = tab.kind === 'orderDocuments' ? reportDateTime : visitDateTime;
  const dateText = datePart(textOf(isPrescription ? recipeBillTime : documentTime));
  const departmentText = textOf(isPrescription ? deptName : record.visitDept);
  return (
    <Card onPress={isPrescription ? openPrescription : openReport}>
      <LinkRow
        icon={FileText}
        name={isPrescription ? diagnosisOf(record.diagnosis) || '门诊处方' : reportTitle}
        note={[dateText, departmentText].filter(Boolean).join(' ')}
      />
    </Card>
  );
}
