import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { auditStatusHtmlPageOf, pictureHtmlPageOf, reportErrorMessageOf } from '../../reports';
import { Gallery } from '../../trelliskit/photos/Gallery';
import { type Result, success } from '../../trelliskit/request';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { Loaded } from '../../trelliskit/screens/states';
import { type Service, useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { HtmlView } from '../../trelliskit/web/htmlView';
import { recordOperations } from '../operations';
import { isNewPhoto, type StoredDocument } from '../record';
import { type DocumentAction, DocumentToolBar } from './DocumentToolBar';
import { pickReportClass } from './pickReportClass';

/** Shows one document of the record being edited. */
export function ReportSingleImage({ route }: ScreenProps<'ReportSingleImage'>) {
  const { service, showDialog } = useService();
  const { document, classify, remove } = route.params;
  const closeScreen = useCloseScreen();
  const [currentDocument, setCurrentDocument] = useState(document);
  const reportClass = currentDocument.reportClass || '未分类';
  const reportName = currentDocument === document && !isNewPhoto(document) && document.reportName;
  useHeader({ title: reportClass, subtitle: reportName || `图片_${reportClass}_待上传` });

  const handleAction = useSubmit(async (action: DocumentAction) => {
    if (action === '分类') {
      const newChoice = await pickReportClass(service, currentDocument);
      if (!newChoice) return;
      setCurrentDocument({ ...document, ...newChoice });
      classify(newChoice);
    } else {
      const buttonIndex = await showDialog({
        text: '确定删除这张照片吗？',
        buttons: ['取消', '确定'],
        outsidePressButtonIndex: 0,
      });
      if (buttonIndex === 1 && closeScreen()) remove();
    }
  });
  return (
    <>
      <View style={styles.document}>
        {isNewPhoto(document) ? (
          <Gallery pictures={[document.photo]} />
        ) : (
          <DocumentPicture document={document} />
        )}
      </View>
      <DocumentToolBar onPress={handleAction} />
    </>
  );
}

function DocumentPicture({ document }: { document: StoredDocument }) {
  const service = useService();
  const documentHtml = useLoad(() => loadDocumentHtml(service, document), [document.docId]);
  return <Loaded load={documentHtml}>{html => <HtmlView html={html} />}</Loaded>;
}

/**
 * Loads the HTML page for a document. The page shows the document's picture if the hospital has approved the document.
 * Otherwise the page shows the review status.
 */
async function loadDocumentHtml(
  { call }: Service,
  { auditStatus, fileType, docRowkey, resourceFlag }: StoredDocument,
): Promise<Result<string | undefined>> {
  if (auditStatus !== '2') return success(auditStatusHtmlPageOf({ auditStatus }));
  const result = await call(
    recordOperations.kDocStreamOC,
    { fileType, docrowkey: docRowkey, resourceFlag },
    { skipDecoding: true, parse: pictureHtmlPageOf },
  );
  if (result.ok) return result;
  const { code, message } = result;
  return { ...result, message: code ? reportErrorMessageOf(code, message) : '无法链接网络，请稍候重试' };
}

const styles = StyleSheet.create({ document: { flex: 1 } });
