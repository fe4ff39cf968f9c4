// Runs the Android bundle in Node, with stand-ins for native modules, views and the network. Timings would not match a
// real phone, so this benchmark counts the modules evaluated at start-up instead.
import { readFileSync } from 'node:fs';
import { createContext, Script } from 'node:vm';
import { build } from 'esbuild';

const { outputFiles } = await build({
  stdin: {
    contents: `
      export { launchParameters } from './playground/launch';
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
const { launchParameters, reply, ...wire } = playground;
export const { firstTexts } = playground;

const nothing = () => {};

/** Wraps a timer function so that timers left running by a service don't keep the process alive. */
const inPassing =
  begin =>
  (...given) =>
    begin(...given).unref();

/**
 * Returns stand-ins for all native modules, keyed by module name. Only the methods that the benchmark needs are
 * implemented.
 */
function nativeModules(emit) {
  const answers = new Map();
  const known = {
    DeviceInfo: {
      getConstants: () => {
        const screen = { width: 375, height: 812, scale: 2, fontScale: 1 };
        return { Dimensions: { window: screen, screen } };
      },
    },
    TaveloApp: {
      mainColor: undefined,
      operateNative: nothing,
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
        answers.set(id, await reply({ path, version, body: string && JSON.parse(string) }));
        emit('didReceiveNetworkResponse', [id, 200, {}, url]);
        emit('didReceiveNetworkData', [id, { blobId: id, offset: 0, size: answers.get(id).length }]);
        emit('didCompleteNetworkResponse', [id, null, false]);
      },
    },
    NativeMicrotasksCxx: { queueMicrotask },
    FileReaderModule: { readAsText: async ({ blobId }) => answers.get(blobId) },
  };
  // The defaults for methods missing from `known`: `getConstants` returns an empty object, and the others do nothing.
  const doNothing = {
    get: (module, name) => (name in module ? module[name] : name === 'getConstants' ? () => ({}) : nothing),
  };
  return new Proxy({}, { get: (_, name) => new Proxy(known[name] ?? {}, doNothing) });
}

/**
 * Returns a stand-in for React Native's UI manager. The stand-in stores views as plain objects. Each time React updates
 * the screen, the `shown` callback receives all the text on the screen.
 */
const viewManager = shown => {
  const textOf = ({ props, children }) => (props?.text ?? '') + children.map(textOf).join('');
  const changed = (view, children, props) => ({ ...view, children, props: { ...view.props, ...props } });
  const manager = {
    createNode: (_tag, _name, _root, props) => ({ props, children: [] }),
    cloneNodeWithNewChildren: (view, children = []) => changed(view, [...children]),
    cloneNodeWithNewProps: (view, props) => changed(view, view.children, props),
    // React calls this method with either `(view, props)` or `(view, children, props)`.
    cloneNodeWithNewChildrenAndProps: (view, ...given) =>
      changed(view, [...(given.at(-2) ?? [])], given.at(-1)),
    createChildSet: () => [],
    appendChild: (view, child) => view.children.push(child),
    appendChildToSet: (views, child) => views.push(child),
    completeRoot: (_, views) => shown(views.map(textOf).join('')),
  };
  return new Proxy(manager, { get: (_, name) => manager[name] ?? nothing });
};

/** Returns the number of modules evaluated by the time a service first shows its content. */
function modulesUntilContent(code, moduleName) {
  return new Promise((resolve, reject) => {
    const fail = why => reject(new Error(`${moduleName} on a phone: ${why}`));
    let seen = 'nothing';
    const late = setTimeout(() => fail(`it shows ${seen}`), 20000);
    let evaluated = 0;
    let define;
    const callable = {};
    const shown = text => {
      seen = text;
      if (!text.includes(firstTexts[moduleName])) return;
      clearTimeout(late);
      resolve(evaluated);
    };
    const phone = createContext({
      console: { ...console, log: nothing },
      setTimeout: inPassing(setTimeout),
      clearTimeout,
      setInterval: inPassing(setInterval),
      clearInterval,
      requestAnimationFrame: draw => setTimeout(draw, 16, 0),
      cancelAnimationFrame: clearTimeout,
      RN$Bridgeless: true,
      RN$registerCallableModule: (name, module) => {
        callable[name] = module;
      },
      nativeModuleProxy: nativeModules((event, news) => callable.RCTDeviceEventEmitter().emit(event, news)),
      nativeFabricUIManager: viewManager(shown),
      // The bundle registers each module by passing a factory function to the global `__d`. A factory runs when its
      // module is first used, so wrap the factories to count the evaluated modules.
      get __d() {
        return (factory, ...rest) =>
          define(
            (...given) => {
              evaluated++;
              factory(...given);
            },
            ...rest,
          );
      },
      set __d(own) {
        define = own;
      },
    });
    code.runInContext(phone);
    const initialProps = launchParameters(new URL(`http://host/?moduleName=${moduleName}`));
    callable.AppRegistry().runApplication('TaveloPatient', { initialProps, rootTag: 1 });
  });
}

/** Starts each service in turn. Returns an object that maps each service's name to its count of evaluated modules. */
export async function modulesOfAll(bundle = 'dist/hermes.js') {
  const code = new Script(readFileSync(bundle, 'utf8'));
  const counts = {};
  for (const name of Object.keys(firstTexts)) counts[name] = await modulesUntilContent(code, name);
  return counts;
}
