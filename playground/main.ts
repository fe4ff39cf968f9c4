import { medicineSettings } from '../src/medicines/settings';
import { services } from '../src/shell/services';
import { launchParameters } from './launch';
import { isPhone, showOnPhone } from './phone';

// Don't `await` this function at the top level. The function dynamically imports bundle chunks, and those chunks import
// this module. With a top-level `await`, the module and the chunks would wait for each other forever.
async function show(address: URL, rootTag: HTMLElement) {
  const pages = `${address.origin}/platform`;
  medicineSettings.map = { host: pages, key: 'demo' };
  medicineSettings.videoHosts = [[pages, pages]];
  const moduleName = address.searchParams.get('moduleName');
  if (address.searchParams.has('gallery')) {
    const { showGallery } = await import('./gallery');
    showGallery(address, rootTag);
  } else if (moduleName === null) {
    const { showLaunchPage } = await import('./launchPage');
    showLaunchPage(rootTag);
  } else if (!isPhone()) {
    showOnPhone(rootTag);
  } else {
    services[moduleName]?.(); // starts loading the service's code now, in parallel with the shell
    const { start } = await import('./service');
    await start(launchParameters(address), rootTag);
  }
}

show(new URL(location.href), document.getElementById('root') ?? document.body);
