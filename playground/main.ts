import { services } from '../src/shell/services';
import { launchParameters } from './launch';
import { start } from './service';
import { services as planned } from './services';

/** Hosts open it, and it isn't built yet. */
const isComing = (name: string) => !services[name] && planned.some(([known]) => known === name);

const address = new URL(location.href);
const rootTag = document.getElementById('root') ?? document.body;
const moduleName = address.searchParams.get('moduleName');

if (address.searchParams.has('gallery')) {
  const { showGallery } = await import('./gallery');
  showGallery(address, rootTag);
} else if (moduleName !== null) {
  services[moduleName]?.(); // on its way while the frame loads
  if (isComing(moduleName)) rootTag.innerHTML = '<p style="margin:auto">该服务尚未完成</p>';
  else start(launchParameters(address), rootTag);
} else {
  const { showLaunchPage } = await import('./launchPage');
  showLaunchPage(rootTag);
}
