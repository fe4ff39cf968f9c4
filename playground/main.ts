import { services } from '../src/shell/services';
import { launchParameters } from './launch';
import { start } from './service';

const address = new URL(location.href);
const rootTag = document.getElementById('root') ?? document.body;
const moduleName = address.searchParams.get('moduleName');

if (address.searchParams.has('gallery')) {
  const { showGallery } = await import('./gallery');
  showGallery(address, rootTag);
} else if (moduleName !== null) {
  services[moduleName]?.(); // on its way while the frame loads
  start(launchParameters(address), rootTag);
} else {
  const { showLaunchPage } = await import('./launchPage');
  showLaunchPage(rootTag);
}
