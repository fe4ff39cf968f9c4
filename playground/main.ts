import { medicineSettings } from '../src/medicines/settings';
import { serviceLoaders } from '../src/shell/services';
import { parseLaunchUrl } from './launch';
import { isPhone, showInPhoneFrame } from './phone';

// Don't `await` this function at the top level. The function dynamically imports bundle chunks, and those chunks import
// this module. With a top-level `await`, the module and the chunks would wait for each other forever.
async function showPage(url: URL, rootTag: HTMLElement) {
  const platformUrl = `${url.origin}/platform`;
  medicineSettings.map = { baseUrl: platformUrl, key: 'demo' };
  medicineSettings.videoServers = [[platformUrl, platformUrl]];
  const moduleName = url.searchParams.get('moduleName');
  if (url.searchParams.has('gallery')) {
    const { showGallery } = await import('./gallery');
    showGallery(url, rootTag);
  } else if (moduleName === null) {
    const { showLaunchPage } = await import('./launchPage');
    showLaunchPage(rootTag);
  } else if (!isPhone()) {
    showInPhoneFrame(rootTag);
  } else {
    serviceLoaders[moduleName]?.(); // starts loading the service's code now, in parallel with the shell
    const { runService } = await import('./service');
    await runService(parseLaunchUrl(url), rootTag);
  }
}

showPage(new URL(location.href), document.getElementById('root') ?? document.body);
