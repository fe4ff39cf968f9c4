import { AppRegistry, type RootTag } from 'react-native';
import '../index.js';
import { loadModuleJs } from '../src/shell/getModuleJs';
import { simulateBackKey } from './host/backKey';
import './host/elsewhere';
import { onHostCall } from './host/modules';

const closedPageHtml = `<div style="margin:auto;text-align:center;color:#5B6470">
  <p>服务已关闭，已返回医院 App</p>
  <p><a href="">重新打开</a>　<a href="/" target="_top">全部服务</a></p>
</div>`;

/** Opens a service as a host app would. Unmounts the service when the service asks the host to close it. */
export async function runService(initialProps: Record<string, unknown>, element: HTMLElement) {
  simulateBackKey();
  // Ignore a failed preload. The `Root` component loads the service's code again and shows any error.
  const ignoreFailure = () => {};
  // Wait at most one second for the service's code. If loading takes longer, the app starts with a loading screen.
  const timeout = new Promise(done => setTimeout(done, 1000));
  await Promise.race([loadModuleJs(String(initialProps.moduleName)).catch(ignoreFailure), timeout]);
  const rootTag = element as unknown as RootTag; // in a browser, the root tag is the DOM element
  // On the web, `runApplication` returns the rendered root, which the React Native types don't declare.
  const root = AppRegistry.runApplication('TaveloPatient', { initialProps, rootTag }) as unknown as {
    unmount(): void;
  };
  onHostCall(op => {
    if (!['popView', 'popRootView', 'loginOutAction'].includes(op)) return;
    root.unmount();
    element.innerHTML = closedPageHtml;
  });
}
