import { textOf } from '../../../trelliskit/rules/json';
import { useLoad } from '../../../trelliskit/screens/data';
import { useHeader } from '../../../trelliskit/screens/service';
import { EmptyView, Loaded } from '../../../trelliskit/views';
import { HtmlView } from '../../../trelliskit/web/htmlView';
import { askPicture } from '../load-report';
import { jpegOf, picturePage, withNotice } from '../picture-page';
import { fieldsOf, type ReportRecord } from '../record';

interface Parameters {
  route: { params: { parmas: ReportRecord } };
}

/** The colour report as a picture. */
export function SelectPdfReportPage({ route }: Parameters) {
  const record = route.params.parmas;
  useHeader({ title: '查看彩色报告' });
  const load = useLoad(() => askPicture('kDoc_Getstream', record), [record]);
  return (
    <Loaded load={load}>
      {data => {
        const picture = textOf(fieldsOf(data).reportValue);
        if (!picture) return <EmptyView title="暂无彩色报告" />;
        return <HtmlView html={withNotice(picturePage(jpegOf(picture)))} />;
      }}
    </Loaded>
  );
}
