import { services } from '../src/shell/services';
import { visitSettings } from '../src/visits/settings';
import { launchParameters } from './launch';
import { services as planned } from './services';

/** Hosts open it, and it isn't built yet. */
const isComing = (name: string) => !services[name] && planned.some(([known]) => known === name);

// A function, since other files import what stands in this one's: they would wait for it, and it for them.
async function show(address: URL, rootTag: HTMLElement) {
  const pages = `${address.origin}/platform`;
  visitSettings.map = { host: pages, key: 'demo' };
  visitSettings.videoHosts = [[pages, pages]];
  const moduleName = address.searchParams.get('moduleName');
  if (address.searchParams.has('gallery')) {
    const { showGallery } = await import('./gallery');
    showGallery(address, rootTag);
  } else if (moduleName === null) {
    const { showLaunchPage } = await import('./launchPage');
    showLaunchPage(rootTag);
  } else if (isComing(moduleName)) {
    rootTag.innerHTML = '<p style="margin:auto">该服务尚未完成</p>';
  } else {
    services[moduleName]?.(); // asked for first: the frame comes beside it
    const { start } = await import('./service');
    await start(launchParameters(address), rootTag);
  }
}

show(new URL(location.href), document.getElementById('root') ?? document.body);
