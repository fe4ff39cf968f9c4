import ChartLine from 'lucide-react-native/icons/chart-line';
import FileDown from 'lucide-react-native/icons/file-down';
import FileText from 'lucide-react-native/icons/file-text';
import Image from 'lucide-react-native/icons/image';
import MapPin from 'lucide-react-native/icons/map-pin';
import MessageCircle from 'lucide-react-native/icons/message-circle';
import Pill from 'lucide-react-native/icons/pill';
import Share from 'lucide-react-native/icons/share';
import Star from 'lucide-react-native/icons/star';
import { isCode, textOf } from '../../../trelliskit/rules/json';
import { isEdition, variables } from '../../../trelliskit/session';
import type { LoadedReport } from '../load-report';
import type { ReportRecord } from '../record';

export const ToolBarButtons = {
  Share: { title: '分享', icon: Share },
  LookDCIM: { title: '查看影像', icon: Image },
  NearPharmacy: { title: '附近药店', icon: MapPin },
  UseageGuide: { title: '用药指导', icon: Pill },
  Evaluation: { title: '评价', icon: Star },
  PharmacistConsult: { title: '药师咨询', icon: MessageCircle },
  SelectReportPDF: { title: '查看彩色报告', icon: FileText },
  DownLoadPDF: { title: '彩色报告下载', icon: FileDown },
  IndexTracking: { title: '指标追踪', icon: ChartLine },
} as const;

export type ToolBarButton = keyof typeof ToolBarButtons;

export const titleOf = (button: ToolBarButton) =>
  button === 'Share' && isEdition('TIGAM') ? '下载分享' : ToolBarButtons[button].title;

export interface ShownReport {
  record: ReportRecord;
  /** What has come for it; nothing while it loads or when it failed. */
  loaded?: LoadedReport;
  /** Its doctors have been evaluated already, or won't be. */
  evaluated?: boolean;
}

/** VOMAR's lists know which reports have a colour PDF; elsewhere the loaded report says it. */
export const hasPdf = ({ record, loaded }: ShownReport) =>
  isCode(isEdition('VOMAR') ? record.pdfFileIsExist : loaded?.facts.pdfFileIsExist, '1');

function hasImages({ record, loaded }: ShownReport): boolean {
  if (isEdition('PAVEK')) return true;
  const listed = isCode(record.imageFileIsExist, '1');
  if (isEdition('TIGAM')) return listed;
  const { imageType, imageUrl } = loaded?.facts ?? {};
  const there = isCode(imageType, '2') || (isCode(imageType, '1') && !!textOf(imageUrl).trim());
  return there && (listed || isEdition('VOMAR'));
}

/** What can be done with a report, from the right edge; nothing for a kind that doesn't exist. */
export function buttonsOf(shown: ShownReport): ToolBarButton[] | undefined {
  const { record, loaded, evaluated } = shown;
  const { sourceModule } = variables;
  const choosing = sourceModule !== undefined && sourceModule !== null && sourceModule !== '';
  if (isCode(variables.app, '2', '3') || choosing || isCode(record.dataResource, '2')) return [];

  const when = (button: ToolBarButton, offered: boolean) => (offered ? [button] : []);
  const share = when('Share', !isEdition('PAVEK'));
  const pdf = [
    ...when('DownLoadPDF', hasPdf(shown)),
    ...when('SelectReportPDF', hasPdf(shown) && isEdition('PAVEK')),
  ];
  const images = when('LookDCIM', hasImages(shown) && !isEdition('RILOM'));

  switch (String(record.reportType)) {
    case '5':
      return [
        ...when('Share', !isEdition('PAVEK', 'DORAV')),
        'NearPharmacy',
        ...when('UseageGuide', Number(loaded?.facts.specialDrugCount) > 0),
        ...when('LookDCIM', isEdition('VEKOR')),
        ...pdf,
      ];
    case '1':
      return [
        ...when('Share', !isEdition('PAVEK', 'DORAV')),
        ...when('IndexTracking', isEdition('VOMAR')),
        ...pdf,
      ];
    case '2':
      return [
        ...images,
        ...when(
          'Evaluation',
          isCode(record.isEvaluate, '1') && !!loaded && !evaluated && !isEdition('SAVIK', 'RILOM'),
        ),
        ...when('Share', !isEdition('PAVEK', 'DORAV')),
        ...pdf,
      ];
    case '4':
      return [...share, ...images, ...pdf];
    case '6':
    case '7':
      return [...share, ...pdf];
    case '-1':
    case '0':
      return share;
    default:
      return undefined;
  }
}
