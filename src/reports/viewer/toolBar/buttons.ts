import ChartLine from 'lucide-react-native/icons/chart-line';
import FileDown from 'lucide-react-native/icons/file-down';
import FileText from 'lucide-react-native/icons/file-text';
import Image from 'lucide-react-native/icons/image';
import MapPin from 'lucide-react-native/icons/map-pin';
import MessageCircle from 'lucide-react-native/icons/message-circle';
import Pill from 'lucide-react-native/icons/pill';
import Share from 'lucide-react-native/icons/share';
import Star from 'lucide-react-native/icons/star';
import { canFindPharmacies } from '../../../medicines';
import { matchesCode, textOf } from '../../../trelliskit/rules/json';
import type { Service } from '../../../trelliskit/service';
import type { Icon } from '../../../trelliskit/views';
import {
  editionButtonsFor,
  hidesToolBarButtons,
  imageFlagSources,
  readsPdfFlagFromList,
  shareText,
  type ToolBarButton,
} from '../../rules';
import type { LoadedReport } from '../load-report';
import type { ReportRecord } from '../record';

export const ToolBarButtons: Record<ToolBarButton, { title: string; icon: Icon }> = {
  Share: { title: '分享', icon: Share },
  LookDCIM: { title: '查看影像', icon: Image },
  NearPharmacy: { title: '附近药店', icon: MapPin },
  UseageGuide: { title: '用药指导', icon: Pill },
  Evaluation: { title: '评价', icon: Star },
  PharmacistConsult: { title: '药师咨询', icon: MessageCircle },
  SelectReportPDF: { title: '查看彩色报告', icon: FileText },
  DownLoadPDF: { title: '彩色报告下载', icon: FileDown },
  IndexTracking: { title: '指标追踪', icon: ChartLine },
};

export const titleOf = (service: Service, button: ToolBarButton) =>
  button === 'Share' ? shareText(service) : ToolBarButtons[button].title;

interface DisplayedReport {
  record: ReportRecord;
  /** The loaded report, or `undefined` while it is loading or if loading failed. */
  loadedReport?: LoadedReport;
  /** Whether the user has already rated the report's doctors or declined to. */
  hasRatedOrDeclined?: boolean;
  /** What the report is opened for; see `canSelectRecords`. If a code is given, the toolbar shows no buttons. */
  sourceModule?: string;
}

const hasPdf = (service: Service, { record, loadedReport }: DisplayedReport) =>
  (readsPdfFlagFromList(service) || !!loadedReport) && matchesCode(record.pdfFileIsExist, '1');

function hasImages(service: Service, { record, loadedReport }: DisplayedReport): boolean {
  // An edition that offers the button 查看影像 (view images) for prescriptions shows it for each of them. If a prescription
  // has no images, pressing the button shows a message.
  if (matchesCode(record.reportType, '5')) return true;
  const { imageType, imageUrl } = loadedReport?.reportFields ?? {};
  const hasImageUrl = textOf(imageUrl).trim() !== '';
  const imageFlags = {
    list: matchesCode(record.imageFileIsExist, '1'),
    report: matchesCode(imageType, '2') || (matchesCode(imageType, '1') && hasImageUrl),
  };
  return imageFlagSources(service).every(source => imageFlags[source]);
}

/**
 * The condition that each button must meet to be shown. `toolBarButtonsOf` applies these conditions to the buttons that
 * the edition offers.
 */
const visibilityConditions: {
  [B in ToolBarButton]?: (service: Service, report: DisplayedReport) => boolean;
} = {
  NearPharmacy: canFindPharmacies,
  UseageGuide: (_, { loadedReport }) => Number(loadedReport?.reportFields.specialDrugCount) > 0,
  LookDCIM: hasImages,
  Evaluation: (_, { record, loadedReport, hasRatedOrDeclined }) =>
    matchesCode(record.isEvaluate, '1') && !!loadedReport && !hasRatedOrDeclined,
  DownLoadPDF: hasPdf,
  SelectReportPDF: hasPdf,
};

/**
 * Returns a report's toolbar buttons, ordered from right to left. An empty list means that no button applies.
 * `undefined` means that the report's type is unknown.
 */
export function toolBarButtonsOf(service: Service, report: DisplayedReport): ToolBarButton[] | undefined {
  if (hidesToolBarButtons(service) || report.sourceModule || matchesCode(report.record.dataResource, '2'))
    return [];
  return editionButtonsFor(service, report.record)?.filter(
    button => visibilityConditions[button]?.(service, report) ?? true,
  );
}
