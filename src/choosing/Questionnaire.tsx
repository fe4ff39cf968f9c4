import { useEffect, useRef } from 'react';
import { KeyboardAvoidingView, StyleSheet } from 'react-native';
import { deviceOS } from '../trelliskit/device/platform';
import { deleteWebPagePhotos } from '../trelliskit/photos';
import { fieldsOf } from '../trelliskit/rules/json';
import { useHeader } from '../trelliskit/screens/header';
import { type ScreenProps, useCloseScreen } from '../trelliskit/screens/navigation';
import { EmptyView } from '../trelliskit/screens/states';
import { useBottomInset } from '../trelliskit/views';
import { HtmlView, type WebPageHandle } from '../trelliskit/web/htmlView';

/** Shows a hospital questionnaire: a platform web page that posts a message when it has been completed. */
export function Questionnaire({ route }: ScreenProps<'Questionnaire'>) {
  const { title, url, filled, patientInfo, done } = route.params;
  const closeScreen = useCloseScreen();
  const webPage = useRef<WebPageHandle>(null);
  const bottomInset = useBottomInset();
  useHeader({ title, leaveWarning: !filled && !!url && '关闭页面将清空已填写的信息' });
  useEffect(() => () => void deleteWebPagePhotos(), []);

  const onMessage = (message: unknown) => {
    const fields = fieldsOf(message);
    const isDone =
      message === 'backBeforePage' ||
      fields.functionName === 'backBeforePage' ||
      fields.type === 'nursFormData';
    if (!isDone && message !== 'noAgree') return;
    const hasClosed = closeScreen();
    if (hasClosed && isDone) done(fields);
  };
  if (!url) return <EmptyView title="暂未获取到问卷，请稍候重试" />;
  return (
    // From Android 15 on, the keyboard covers the lower part of the page instead of shrinking the window. The web view of
    // iOS makes room for the keyboard itself.
    <KeyboardAvoidingView style={styles.page} behavior="padding" enabled={deviceOS === 'android'}>
      <HtmlView
        ref={webPage}
        url={url}
        javaScriptEnabled
        onMessage={onMessage}
        onLoad={() => patientInfo && webPage.current?.send(patientInfo)}
        style={{ paddingBottom: bottomInset }}
      />
    </KeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
