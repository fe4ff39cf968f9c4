import { useHeader } from '../../../trelliskit/screens/header';
import { useLoad } from '../../../trelliskit/screens/load';
import type { ScreenProps } from '../../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../../trelliskit/screens/states';
import { useService } from '../../../trelliskit/service';
import { useBottomInset } from '../../../trelliskit/views';
import { HtmlView } from '../../../trelliskit/web/htmlView';
import { reportOperations } from '../../operations';
import { withNotice } from '../../pages';
import { requestDocumentImage } from '../load-report';
import { pictureHtmlPageOf } from '../picture-page';

/** Shows the colour version of a report. The platform supplies that version as an image. */
export function SelectPdfReportPage({ route }: ScreenProps<'SelectPdfReportPage'>) {
  const service = useService();
  const bottomInset = useBottomInset();
  const record = route.params.parmas;
  useHeader({ title: '查看彩色报告' });
  const load = useLoad(async () => {
    const result = await requestDocumentImage(service, reportOperations.kDoc_Getstream, record);
    return result.ok ? { ...result, data: pictureHtmlPageOf(result.data) } : result;
  }, [record]);
  return (
    <Loaded load={load} emptyView={<EmptyView title="暂无彩色报告" />}>
      {pageHtml => <HtmlView html={withNotice(service, pageHtml)} style={{ paddingBottom: bottomInset }} />}
    </Loaded>
  );
}
