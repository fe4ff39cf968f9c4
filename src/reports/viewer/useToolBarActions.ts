import { hasPharmacyList, medicineScreenName } from '../../medicines';
import { ensurePermission, hasPermission, requestPermission } from '../../trelliskit/device/permissions';
import { deviceOS } from '../../trelliskit/device/platform';
import { fieldsOf, listOf, matchesCode, textOf } from '../../trelliskit/rules/json';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { pause, useMount, useSubmit } from '../../trelliskit/service/hooks';
import { reportOperations } from '../operations';
import {
  detectsHerbalPrescriptions,
  hasImagePagePerPatient,
  opensHostImageViewerByDefault,
  type ToolBarButton,
} from '../rules';
import type { LoadedReport } from './load-report';
import { reportPdfOf } from './pdf';
import type { ReportRecord } from './record';
import { toolBarButtonsOf } from './toolBar/buttons';
import { showPdfSheet } from './toolBar/PdfSheet';
import { pickShareChannel } from './toolBar/ShareSheet';
import { useDoctorRating } from './useDoctorRating';

/** How long to ignore further toolbar taps after asking the host to open a page, in milliseconds. */
const IGNORE_TAPS_DURATION = 1000;

/** Returns the toolbar buttons for the report on screen, and the handler that runs a button's action. */
export function useToolBarActions(
  listedRecord: ReportRecord = {},
  loadedReport?: LoadedReport,
  sourceModule?: string,
) {
  const { service, launch, launchText, call, showError, host, showDialog, busy, toast } = useService();
  const navigate = useNavigate();
  const record = loadedReport?.record ?? listedRecord;
  const reportFields = loadedReport?.reportFields ?? {};
  const hospitalNo = textOf(record.hospitalNo) || launchText('hospitalNo');

  const { hasRatedOrDeclined, askForDoctorRating } = useDoctorRating(listedRecord, record);
  useMount(() => {
    if (hasPharmacyList(service) && deviceOS === 'ios') host.send('getLocationInfoOnly', '');
    return undefined;
  });

  const shareReport = async () => {
    const sharePlat = await pickShareChannel(service);
    if (sharePlat) host.send('ShareReport', { sharePlat, addShareReportParms: record });
  };

  const openImageWebPage = async () => {
    const { patientId } = record;
    const result = await busy(
      call(reportOperations.getphotographicfilm, { hospitalNo, patientId }),
      '请稍后 ...',
    );
    if (!result.ok) return showError(result);
    const imageUrl = textOf(fieldsOf(result.data).targetUrl);
    if (!imageUrl) return toast('暂无影像');
    navigate('LookDcimWebview', { imageUrl });
  };

  const openImages = async () => {
    if (hasImagePagePerPatient(service)) return openImageWebPage();
    if (matchesCode(reportFields.imageType, '1'))
      return navigate('LookDcimWebview', { imageUrl: textOf(reportFields.imageUrl) });
    if (!opensHostImageViewerByDefault(service) && !matchesCode(reportFields.imageType, '2'))
      return toast(loadedReport ? '暂无影像' : '报告尚未加载');
    const message = '影像查看需设置读写权限';
    if (await ensurePermission('storage', { title: '申请读写权限', message })) host.send('dcmScan', record);
    else toast(message);
  };

  const openPharmacies = async () => {
    if (!(await hasPermission('location'))) {
      const buttonIndex = await showDialog({
        title: '申请地理位置权限',
        text: '为了保证您能使用附近药店功能，需要申请地理位置权限',
        buttons: ['取消', '授权'],
      });
      // Stop if the user cancels or denies the permission request. The result 'never_ask_again' is let through on
      // purpose, because the pharmacy screen links to the phone's permission settings.
      if (buttonIndex !== 1 || (await requestPermission('location')) === 'denied') return;
    }
    if (hasPharmacyList(service)) navigate('NearByHospitalsRILOM', { hospitalNo });
    else navigate('NearHosPage');
  };

  const openMedicationGuide = () => {
    const { specialDrugCount, drugs } = reportFields;
    const patientId = textOf(reportFields.patientId) || record.patientId;
    const reportNo = textOf(reportFields.reportNo) || record.reportNo;
    const specialDrugs = listOf(reportFields.specialDrugs);
    if (detectsHerbalPrescriptions(service) && record.medicinalHerb === true) {
      const { decocting } = record;
      if (!textOf(decocting)) return toast('该处方暂无用药指导');
      return navigate('MedicinalHerbDrugDetail', {
        parmas: { specialDrugCount, specialDrugs, decocting, drugs },
      });
    }
    if (Number(specialDrugCount) > 1) {
      const otherParam = { specialDrugCount, specialDrugs, patientId, reportNo };
      return navigate('DrugList', { otherParam, hospitalNo });
    }
    const [drug] = specialDrugs;
    if (!drug) return toast('该处方暂无用药指导');
    const otherParam = { ...drug, patientId, reportNo };
    navigate(medicineScreenName(service), { otherParam, hospitalNo });
  };

  const consultPharmacist = () => {
    const { patient_Info: patient } = launch;
    if (!patient) return toast('未获取到患者信息');
    host.send('Pharmacist_Consult', patient);
    return pause(IGNORE_TAPS_DURATION);
  };

  const openIndexTracking = () => {
    host.send('IndexTracking', record);
    return pause(IGNORE_TAPS_DURATION);
  };

  const openPdf = async () => {
    const filePath = await showPdfSheet(service, reportPdfOf(record));
    if (filePath) navigate('PDFDisplayPage', { filePath });
  };

  const actions: Record<ToolBarButton, () => unknown> = {
    Share: shareReport,
    LookDCIM: openImages,
    NearPharmacy: openPharmacies,
    UseageGuide: openMedicationGuide,
    Evaluation: askForDoctorRating,
    PharmacistConsult: consultPharmacist,
    SelectReportPDF: () => navigate('SelectPdfReportPage', { parmas: record }),
    DownLoadPDF: openPdf,
    IndexTracking: openIndexTracking,
  };
  return {
    buttons: toolBarButtonsOf(service, { record, loadedReport, hasRatedOrDeclined, sourceModule }),
    runAction: useSubmit(async (button: ToolBarButton) => actions[button]()),
  };
}
