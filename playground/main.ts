import { launchParameters } from './launch';

const address = new URL(location.href);
const rootTag = document.getElementById('root');

if (address.searchParams.has('moduleName')) {
  const { start } = await import('./service');
  start(launchParameters(address), rootTag);
} else {
  const { showLaunchPage } = await import('./launchPage');
  showLaunchPage(rootTag);
}
