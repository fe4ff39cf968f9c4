import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { originalPrescriptionHtml } from '../../src/reports/original/template';
import { useService } from '../../src/trelliskit/service';
import { Button, Card, Notice, ScrollPage } from '../../src/trelliskit/views';
import { Text } from '../../src/trelliskit/views/text';
import { AutoHeightHtmlView } from '../../src/trelliskit/web/autoHeight';
import { createHtmlPage, HtmlView, type WebPageHandle } from '../../src/trelliskit/web/htmlView';
import { onlineOrder } from '../reports/orders';
import type { GalleryExample } from './example';

const viewportTag = '<meta name="viewport" content="width=device-width, initial-scale=1">';
const hospitalHtml = `<h3>就医须知</h3><p id="p">请携带<b>身份证</b>与医保卡。</p><a href="/">这个链接不该离开</a>
<script>document.getElementById('p').textContent='这段脚本不该运行'</script>
<iframe src="/playground/reports/" title="这个页面不该出现"></iframe>`;
const ownHtml = `<!doctype html><html><head>${viewportTag}</head><body><h3>自己的页面</h3><p id="p">等待消息</p><script>
const toApp = text => (window.ReactNativeWebView || { postMessage: t => parent.postMessage(t, '*') }).postMessage(text);
addEventListener('message', ({ data }) => { p.textContent = '收到 ' + data; toApp(JSON.stringify({ got: JSON.parse(data) })) });
</script></body></html>`;
const scaledHtml = `<!doctype html><html><head><meta name="viewport" content="width=device-width, initial-scale=0.5"></head>
<body style="font-size:30px">按两倍宽度排版、再缩小到屏幕的页面</body></html>`;

function WebPages() {
  const page = useRef<WebPageHandle>(null);
  const [receivedMessage, setReceivedMessage] = useState('');
  return (
    <View style={styles.container}>
      <HtmlView html={createHtmlPage(hospitalHtml)} style={styles.page} />
      <HtmlView
        html={ownHtml}
        javaScriptEnabled
        ref={page}
        onMessage={message => setReceivedMessage(JSON.stringify(message))}
        style={styles.page}
      />
      <HtmlView html={scaledHtml} style={styles.page} />
      <Button text="发送消息" onPress={() => page.current?.send({ text: '你好 </script>' })} />
      <Text>{receivedMessage}</Text>
    </View>
  );
}

const noticeHtml = `<p>提交后请耐心等待，<b style="color:#C8201D">审核需要1至2个工作日</b>。</p>
<table border="1" width="600"><tr><td>周一至周五</td><td>8:00-17:00</td><td>门诊大厅一层人工窗口</td></tr></table>`;

function GrowingPages() {
  const [repetitions, setRepetitions] = useState(1);
  return (
    <ScrollPage>
      <Notice>
        <AutoHeightHtmlView htmlString={noticeHtml.repeat(repetitions)} />
      </Notice>
      <Card>
        <Button text="换成更长的说明" onPress={() => setRepetitions(repetitions + 1)} />
      </Card>
    </ScrollPage>
  );
}

/** Shows a sample online prescription on the current hospital's prescription form. */
const OnlineOrder = () => {
  const service = useService();
  return <HtmlView html={originalPrescriptionHtml(service, onlineOrder('short'))} javaScriptEnabled />;
};

export const pageExamples: Record<string, GalleryExample> = {
  html: { title: '网页', View: WebPages },
  order: { title: '原始处方', View: OnlineOrder },
  growing: { title: '与文字同高的网页', View: GrowingPages },
};

const styles = StyleSheet.create({
  container: { flex: 1, padding: 16, gap: 12 },
  page: { backgroundColor: '#FFFFFF' },
});
