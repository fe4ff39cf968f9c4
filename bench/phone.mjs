// Runs the Android bundle in Node, with stand-ins for native modules, views and the network. Timings would not match a
// real phone, so the modules evaluated at start-up are counted instead.
import { readFileSync } from 'node:fs';
import { createContext, Script } from 'node:vm';
import { build } from 'esbuild';

const { outputFiles } = await build({
  stdin: {
    contents: `
      export { parseLaunchUrl } from './playground/launch';
      export { reply } from './playground/platform';
      export { firstTexts } from './playground/services';
      export { decodedText, decryptedText, sign, signAndEncrypt } from './playground/wire';`,
    resolveDir: '.',
  },
  bundle: true,
  write: false,
  format: 'esm',
  platform: 'node',
});
const playground = await import(`data:text/javascript,${encodeURIComponent(outputFiles[0].text)}`);
const { parseLaunchUrl, reply, ...wire } = playground;
export const { firstTexts } = playground;

const noop = () => {};

/** Wraps a timer function so that timers left running by a service don't keep the process alive. */
const withoutBlockingExit =
  startTimer =>
  (...args) =>
    startTimer(...args).unref();

/**
 * Returns stand-ins for all native modules, keyed by module name. Only the methods that the benchmark needs are
 * implemented.
 */
function nativeModules(emit) {
  const responses = new Map();
  const modules = {
    DeviceInfo: {
      getConstants: () => {
        const screen = { width: 375, height: 812, scale: 2, fontScale: 1 };
        return { Dimensions: { window: screen, screen } };
      },
    },
    TaveloApp: {
      mainColor: undefined,
      operateNative: noop,
      operateNativeForBack: (operation, fields) =>
        operation === 'signParams_aes' ? wire.signAndEncrypt(fields) : wire.sign(fields),
      decodeDicFromBase64String: wire.decodedText,
      AESDecrypt: wire.decryptedText,
    },
    Networking: {
      async sendRequest(_, url, id, headers, { string }) {
        const { 'api-version': version } = Object.fromEntries(headers);
        const { pathname, search } = new URL(url);
        const path = pathname.replace('/platform', '') + search;
        responses.set(id, await reply({ path, version, body: string && JSON.parse(string) }));
        emit('didReceiveNetworkResponse', [id, 200, {}, url]);
        emit('didReceiveNetworkData', [id, { blobId: id, offset: 0, size: responses.get(id).length }]);
        emit('didCompleteNetworkResponse', [id, null, false]);
      },
    },
    NativeMicrotasksCxx: { queueMicrotask },
    FileReaderModule: { readAsText: async ({ blobId }) => responses.get(blobId) },
  };
  // The defaults for methods missing from `modules`: `getConstants` returns an empty object, and the others do nothing.
  const defaultMethods = {
    get: (module, name) => (name in module ? module[name] : name === 'getConstants' ? () => ({}) : noop),
  };
  return new Proxy({}, { get: (_, name) => new Proxy(modules[name] ?? {}, defaultMethods) });
}

/**
 * Returns a stand-in for React Native's UI manager. The stand-in stores views as plain objects. Each time React updates
 * the screen, the `onText` callback receives all the text on the screen.
 */
const viewManager = onText => {
  const textOf = ({ props, children }) => (props?.text ?? '') + children.map(textOf).join('');
  const copyView = (view, children, props) => ({ ...view, children, props: { ...view.props, ...props } });
  const manager = {
    createNode: (_tag, _name, _root, props) => ({ props, children: [] }),
    cloneNodeWithNewChildren: (view, children = []) => copyView(view, [...children]),
    cloneNodeWithNewProps: (view, props) => copyView(view, view.children, props),
    // React calls this method with either `(view, props)` or `(view, children, props)`.
    cloneNodeWithNewChildrenAndProps: (view, ...args) =>
      copyView(view, [...(args.at(-2) ?? [])], args.at(-1)),
    createChildSet: () => [],
    appendChild: (view, child) => view.children.push(child),
    appendChildToSet: (views, child) => views.push(child),
    completeRoot: (_, views) => onText(views.map(textOf).join('')),
  };
  return new Proxy(manager, { get: (_, name) => manager[name] ?? noop });
};

/** Returns the number of modules evaluated by the time a service first shows its content. */
function countModulesUntilContent(code, moduleName) {
  return new Promise((resolve, reject) => {
    const fail = reason => reject(new Error(`${moduleName} on a phone: ${reason}`));
    let lastText = 'nothing';
    const timeout = setTimeout(() => fail(`it shows ${lastText}`), 20000);
    let moduleCount = 0;
    let define;
    const callableModules = {};
    const onText = text => {
      lastText = text;
      if (!text.includes(firstTexts[moduleName])) return;
      clearTimeout(timeout);
      resolve(moduleCount);
    };
    const phone = createContext({
      console: { ...console, log: noop },
      setTimeout: withoutBlockingExit(setTimeout),
      clearTimeout,
      setInterval: withoutBlockingExit(setInterval),
      clearInterval,
      requestAnimationFrame: callback => setTimeout(callback, 16, 0),
      cancelAnimationFrame: clearTimeout,
      RN$Bridgeless: true,
      RN$registerCallableModule: (name, module) => {
        callableModules[name] = module;
      },
      nativeModuleProxy: nativeModules((event, payload) =>
        callableModules.RCTDeviceEventEmitter().emit(event, payload),
      ),
      nativeFabricUIManager: viewManager(onText),
      // The bundle registers each module by passing a factory function to the global `__d`. A factory runs when its
      // module is first used, so wrap the factories to count the evaluated modules.
      get __d() {
        return (factory, ...rest) =>
          define(
            (...args) => {
              moduleCount++;
              factory(...args);
            },
            ...rest,
          );
      },
      set __d(newDefine) {
        define = newDefine;
      },
    });
    code.runInContext(phone);
    const initialProps = parseLaunchUrl(new URL(`http://host/?moduleName=${moduleName}`));
    callableModules.AppRegistry().runApplication('TaveloPatient', { initialProps, rootTag: 1 });
  });
}

/** Starts each service in turn. Returns an object that maps each service's name to its count of evaluated modules. */
export async function countModulesByService(bundle = 'dist/hermes.js') {
  const code = new Script(readFileSync(bundle, 'utf8'));
  const counts = {};
  for (const name of Object.keys(firstTexts)) counts[name] = await countModulesUntilContent(code, name);
  return counts;
}
