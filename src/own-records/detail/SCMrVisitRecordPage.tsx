import FileText from 'lucide-react-native/icons/file-text';
import { useState } from 'react';
import { pickAction } from '../../trelliskit/overlay/actions';
import { datePart } from '../../trelliskit/rules/dates';
import { fieldsOf, textOf } from '../../trelliskit/rules/json';
import { failWithoutData, isOutcomeUnknown } from '../../trelliskit/rules/result';
import { visitPeriodText, visitTypeLabelOf } from '../../trelliskit/rules/visit';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen, useNavigate } from '../../trelliskit/screens/navigation';
import { ErrorBanner, LoadingCanBack } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { useMount, useSubmit } from '../../trelliskit/service/hooks';
import { Card, Notice, ScrollPage } from '../../trelliskit/views';
import { SummaryCard } from '../../trelliskit/views/facts';
import { LinkRow } from '../../trelliskit/views/linkRow';
import { Pills } from '../../trelliskit/views/tabs';
import { recordOperations } from '../operations';
import { DoctorAccess, type EmrRecord, parseRecordDetail, type RecordDetail } from '../record';
import { findRecord } from '../recordList';
import { canEdit, hasAccessSetting } from '../rules';
import { RecordUploads, uploadStatusText, useUploads } from '../uploads';

/** Shows one record with its documents, which open in the report viewer. */
export function SCMrVisitRecordPage({ route }: ScreenProps<'SCMrVisitRecordPage'>) {
  const { service, launch, call, send, showError, showDialog, busy } = useService();
  const { patient, record: listedRecord } = route.params;
  const { visitId } = listedRecord;
  const navigate = useNavigate();
  const closeScreen = useCloseScreen();
  const detail = useLoad(async () => {
    // Keep the requested ID, in case the response omits it. Without an ID, saving an edit would create a second record.
    const parse = (raw: unknown): RecordDetail => ({ ...parseRecordDetail(raw), visitId });
    const result = await call(recordOperations.DetailEmr, { visitId }, { parse });
    // Treat a successful response without a record as a failure. The page then lets the user retry or delete the
    // record.
    return failWithoutData(result);
  }, [visitId]);
  const { data, failure, loading, stale, reload } = detail;
  useMount(() => void RecordUploads.offerRetry(service, visitId));
  const pendingUploads = useUploads(uploads => uploads[visitId]);

  /** Checks whether the record has been deleted. Used when the outcome of the delete request is unknown. */
  const isRecordDeleted = async () => {
    const searchResult = await busy(
      findRecord(service, patient.pid, candidate => candidate.visitId === visitId),
    );
    return searchResult.ok && !searchResult.data;
  };
  const deleteRecord = async () => {
    if ((await showDialog({ text: '确定要删除此就诊记录?', buttons: ['取消', '确定'] })) !== 1) return;
    const result = await send(recordOperations.DeleteEmr, { visitId, userId: launch.userId });
    const hasSucceeded = result.ok || (isOutcomeUnknown(result) && (await isRecordDeleted()));
    if (!hasSucceeded) {
      showError(result);
      return;
    }
    RecordUploads.discard(service, visitId);
    closeScreen();
  };
  // `stale` means that the record may have changed since it was loaded. Don't offer to edit a stale record, because
  // saving it could overwrite newer data on the platform.
  const record = stale ? undefined : data;
  const showActions = useSubmit(async () => {
    const action = await pickAction(
      service,
      record && canEdit(service, record) ? ['编辑', '删除'] : ['删除'],
    );
    if (action === '编辑') navigate('CreateNewEmrPage', { patient, record });
    if (action === '删除') await deleteRecord();
  });
  useHeader({
    title: '就诊详情',
    subtitle: patient.name,
    rightButton: record || failure ? ['更多', showActions] : undefined,
  });

  return (
    <>
      {failure && (
        <ErrorBanner failure={failure} onRetry={reload} loading={loading} requestedAt={detail.requestedAt} />
      )}
      <ScrollPage load={detail}>
        <RecordFacts record={data ?? listedRecord} isComplete={!!data} />
        {pendingUploads && <Notice>{uploadStatusText(pendingUploads)}</Notice>}
        {data ? <Documents record={data} /> : loading && <LoadingCanBack />}
      </ScrollPage>
    </>
  );
}

interface RecordFactsProps {
  record: EmrRecord;
  /** Whether the full record has loaded. Until then, `record` holds only the summary from the record list. */
  isComplete: boolean;
}

function RecordFacts({ record, isComplete }: RecordFactsProps) {
  const service = useService();
  const accessText =
    record.doctorViewFlag === DoctorAccess.Allowed ? '已授权医生查看该病历' : '未授权医生查看该病历';
  return (
    <SummaryCard
      facts={[
        ['病历授权', hasAccessSetting(service) && isComplete ? accessText : ''],
        ['就诊类型', visitTypeLabelOf(record.visitType)],
        ['就诊日期', visitPeriodText(record)],
        ['就诊医院', record.hospitalName],
        ['就诊医生', record.doctorName || (isComplete ? '暂无医生' : '')],
        ['诊断结果', record.diagnosis, true],
        ['备注', record.common],
      ]}
    />
  );
}

/** Lists a record's documents, one type at a time. */
function Documents({ record }: { record: RecordDetail }) {
  const navigate = useNavigate();
  const [selectedType, setSelectedType] = useState('');
  const groups = record.reportTypeDocs.filter(({ docIndexs }) => docIndexs.length);
  const selectedGroup = groups.find(({ reportType }) => reportType === selectedType) ?? groups[0];
  if (!selectedGroup) return null;
  // The platform may leave out `dataResource`, which tells the viewer that the patient uploaded a document.
  const viewerDocuments = selectedGroup.docIndexs.map(document => ({
    ...document,
    dataResource: textOf(fieldsOf(document).dataResource) || '2',
  }));
  return (
    <>
      <Pills
        labels={groups.map(({ reportTypeName }) => reportTypeName)}
        selectedIndex={groups.indexOf(selectedGroup)}
        onSelect={index => setSelectedType(groups[index]?.reportType ?? '')}
      />
      {selectedGroup.docIndexs.map((document, index) => (
        <Card
          key={document.docId}
          onPress={() => navigate('Scanreport', { records: viewerDocuments, index })}
        >
          <LinkRow
            icon={FileText}
            name={document.reportName || document.reportClass || '未分类'}
            note={datePart(document.reportDateTime)}
          />
        </Card>
      ))}
    </>
  );
}
