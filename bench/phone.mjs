// The Android bundle as a phone runs it. Native modules, views and the network are stand-ins, so this counts what a
// start does, not how long it takes.
import { execFileSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { createContext, runInContext } from 'node:vm';
import { build } from 'esbuild';

const { outputFiles } = await build({
  stdin: {
    contents: `
      export { launchParameters } from './playground/launch';
      export { reply } from './playground/platform';
      export { sign } from './playground/wire';`,
    resolveDir: '.',
  },
  bundle: true,
  write: false,
  format: 'esm',
  platform: 'node',
});
const { launchParameters, reply, sign } = await import(
  `data:text/javascript,${encodeURIComponent(outputFiles[0].text)}`
);

const nothing = () => {};

/** Native modules by name. What the bundle doesn't rely on may be asked for anything, and does nothing. */
function nativeModules(emit) {
  const answers = new Map();
  const known = {
    DeviceInfo: {
      getConstants: () => {
        const screen = { width: 375, height: 812, scale: 2, fontScale: 1 };
        return { Dimensions: { window: screen, screen } };
      },
    },
    TaveloApp: { operateNative: nothing, operateNativeForBack: (_, fields) => sign(fields) },
    Networking: {
      async sendRequest(_, url, id, headers, { string }) {
        const { 'api-version': version } = Object.fromEntries(headers);
        const path = new URL(url).pathname.replace('/platform', '');
        answers.set(id, await reply({ path, version, body: JSON.parse(string) }));
        emit('didReceiveNetworkResponse', [id, 200, {}, url]);
        emit('didReceiveNetworkData', [id, { blobId: id, offset: 0, size: answers.get(id).length }]);
        emit('didCompleteNetworkResponse', [id, null, false]);
      },
    },
    NativeMicrotasksCxx: { queueMicrotask },
    FileReaderModule: { readAsText: async ({ blobId }) => answers.get(blobId) },
  };
  const doNothing = {
    get: (module, name) => module[name] ?? (name === 'getConstants' ? () => ({}) : nothing),
  };
  return new Proxy({}, { get: (_, name) => new Proxy(known[name] ?? {}, doNothing) });
}

/** Views as plain records; `shown` hears the text of each picture. */
const viewManager = shown => {
  const textOf = ({ props, children }) => (props.text ?? '') + children.map(textOf).join('');
  const changed = (view, children, props) => ({ ...view, children, props: { ...view.props, ...props } });
  const manager = {
    createNode: (_tag, _name, _root, props) => ({ props, children: [] }),
    cloneNodeWithNewChildren: (view, children = []) => changed(view, [...children]),
    cloneNodeWithNewProps: (view, props) => changed(view, view.children, props),
    cloneNodeWithNewChildrenAndProps: (view, children, props) => changed(view, [...children], props),
    createChildSet: () => [],
    appendChild: (view, child) => view.children.push(child),
    appendChildToSet: (views, child) => views.push(child),
    completeRoot: (_, views) => shown(views.map(textOf).join('')),
  };
  return new Proxy(manager, { get: (_, name) => manager[name] ?? nothing });
};

/** How many modules have been evaluated when a service first shows a text. */
export function modulesUntil(text, moduleName) {
  execFileSync('node', ['scripts/bundle.mjs', 'android']);
  return new Promise((resolve, reject) => {
    setTimeout(() => reject(new Error(`the phone never showed ${text}`)), 20000).unref();
    let evaluated = 0;
    let define;
    const callable = {};
    const phone = createContext({
      console: { ...console, log: nothing },
      setTimeout,
      clearTimeout,
      RN$Bridgeless: true,
      RN$registerCallableModule: (name, module) => {
        callable[name] = module;
      },
      nativeModuleProxy: nativeModules((event, news) => callable.RCTDeviceEventEmitter().emit(event, news)),
      nativeFabricUIManager: viewManager(shown => shown.includes(text) && resolve(evaluated)),
      // The bundle defines its modules through this name, and evaluates each when it is first needed.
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
    runInContext(readFileSync('dist/android/index.android.bundle', 'utf8'), phone);
    const initialProps = launchParameters(new URL(`http://host/?moduleName=${moduleName}`));
    callable.AppRegistry().runApplication('TaveloPatient', { initialProps, rootTag: 1 });
  });
}
