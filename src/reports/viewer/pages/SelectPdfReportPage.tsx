import { fieldsOf, textOf } from '../../../trelliskit/rules/json';
import { useHeader } from '../../../trelliskit/screens/header';
import { useLoad } from '../../../trelliskit/screens/load';
import type { ScreenProps } from '../../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../../trelliskit/screens/states';
import { useService } from '../../../trelliskit/service';
import { HtmlView } from '../../../trelliskit/web/htmlView';
import { reports } from '../../operations';
import { withNotice } from '../../pages';
import { askPicture } from '../load-report';
import { jpegOf, pictureHtml } from '../picture-page';

/** The colour report as a picture. */
export function SelectPdfReportPage({ route }: ScreenProps<'SelectPdfReportPage'>) {
  const service = useService();
  const record = route.params.parmas;
  useHeader({ title: '查看彩色报告' });
  const load = useLoad(() => askPicture(service, reports.kDoc_Getstream, record), [record]);
  return (
    <Loaded load={load}>
      {data => {
        const picture = textOf(fieldsOf(data).reportValue);
        if (!picture) return <EmptyView title="暂无彩色报告" />;
        return <HtmlView html={withNotice(service, pictureHtml(jpegOf(picture)))} />;
      }}
    </Loaded>
  );
}
