import { useState } from 'react';
import { listsPharmacies, medicinePage } from '../../medicines';
import { ensurePermission, hasPermission, requestPermission } from '../../trelliskit/device/permissions';
import { platform } from '../../trelliskit/device/platform';
import { useHostEvent } from '../../trelliskit/host/useHostEvent';
import { fieldsOf, isCode, listOf, textOf } from '../../trelliskit/rules/json';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { pause, useMount, useSubmit } from '../../trelliskit/service/hooks';
import { reports } from '../operations';
import { hostShowsImages, keepsFilms, type ToolBarButton, tellsHerbs } from '../rules';
import type { LoadedReport } from './load-report';
import { reportPdf } from './pdf';
import type { ReportRecord } from './record';
import { buttonsOf } from './toolBar/buttons';
import { offerPdf } from './toolBar/PdfSheet';
import { askShareRoad } from './toolBar/ShareSheet';

/** How long to ignore further toolbar taps after asking the host to open a page, in milliseconds. */
const HOST_OPENS = 1000;

/** Returns the toolbar buttons for the report on screen, and the handler that runs a button's action. */
export function useActions(listed: ReportRecord = {}, loaded?: LoadedReport, sourceModule?: string) {
  const { service, launch, launchText, call, showError, host, showDialog, busy, toast } = useService();
  const navigate = useNavigate();
  const record = loaded?.record ?? listed;
  const facts = loaded?.facts ?? {};
  const hospitalNo = textOf(record.hospitalNo) || launchText('hospitalNo');

  const [evaluated, setEvaluated] = useState<readonly ReportRecord[]>([]);
  const endEvaluation = () => setEvaluated([...evaluated, listed]);
  useHostEvent('reportVoteSuccess', endEvaluation);
  useMount(() => {
    if (listsPharmacies(service) && platform === 'ios') host.send('getLocationInfoOnly', '');
    return undefined;
  });

  const share = async () => {
    const sharePlat = await askShareRoad(service);
    if (sharePlat) host.send('ShareReport', { sharePlat, addShareReportParms: record });
  };

  const lookAtFilm = async () => {
    const { patientId } = record;
    const result = await busy(call(reports.getphotographicfilm, { hospitalNo, patientId }), '请稍后 ...');
    if (!result.ok) return showError(result);
    const imageUrl = textOf(fieldsOf(result.data).targetUrl);
    if (imageUrl) navigate('LookDcimWebview', { imageUrl });
  };

  const lookAtImages = async () => {
    if (keepsFilms(service)) return lookAtFilm();
    if (isCode(facts.imageType, '1'))
      return navigate('LookDcimWebview', { imageUrl: textOf(facts.imageUrl) });
    if (!hostShowsImages(service) && !isCode(facts.imageType, '2')) return toast('暂无影像');
    const message = '影像查看需设置读写权限';
    if (await ensurePermission('storage', { title: '申请读写权限', message })) host.send('dcmScan', record);
    else toast(message);
  };

  const findPharmacies = async () => {
    if (!(await hasPermission('location'))) {
      const answer = await showDialog({
        title: '申请地理位置权限',
        text: '为了保证您能使用附近药店功能，需要申请地理位置权限',
        buttons: ['取消', '授权'],
      });
      // Stop if the user cancels or denies the permission request. The result 'never_ask_again' is let through on
      // purpose, because the pharmacy screen links to the phone's permission settings.
      if (answer !== 1 || (await requestPermission('location')) === 'denied') return;
    }
    if (listsPharmacies(service)) navigate('NearByHospitalsRILOM', { hospitalNo });
    else navigate('NearHosPage');
  };

  const guide = () => {
    const { specialDrugCount, drugs } = facts;
    const patientId = textOf(facts.patientId) || record.patientId;
    const reportNo = textOf(facts.reportNo) || record.reportNo;
    const specialDrugs = listOf(facts.specialDrugs);
    if (tellsHerbs(service) && record.medicinalHerb === true) {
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
    navigate(medicinePage(service), { otherParam, hospitalNo });
  };

  const evaluate = async () => {
    const answer = await showDialog({ text: '请对给您做检查的医生进行评价', buttons: ['不评价', '评价'] });
    if (answer === 1) host.send('Evaluate', { RnPage: 'reportRecord', parmas: record });
    if (answer !== 0) return;
    host.send('Evaluate', { RnPage: 'notEvaluate', parmas: record });
    endEvaluation();
  };

  const consult = () => {
    const { patient_Info: patient } = launch;
    if (!patient) return toast('未获取到患者信息');
    host.send('Pharmacist_Consult', patient);
    return pause(HOST_OPENS);
  };

  const track = () => {
    host.send('IndexTracking', record);
    return pause(HOST_OPENS);
  };

  const readPdf = async () => {
    const filePath = await offerPdf(service, reportPdf(record));
    if (filePath) navigate('PDFDisplayPage', { filePath });
  };

  const actions: Record<ToolBarButton, () => unknown> = {
    Share: share,
    LookDCIM: lookAtImages,
    NearPharmacy: findPharmacies,
    UseageGuide: guide,
    Evaluation: evaluate,
    PharmacistConsult: consult,
    SelectReportPDF: () => navigate('SelectPdfReportPage', { parmas: record }),
    DownLoadPDF: readPdf,
    IndexTracking: track,
  };
  return {
    buttons: buttonsOf(service, { record, loaded, evaluated: evaluated.includes(listed), sourceModule }),
    press: useSubmit(async (button: ToolBarButton) => actions[button]()),
  };
}
