import { launchParameters } from './launch';

const address = new URL(location.href);
const rootTag = document.getElementById('root') ?? document.body;

if (address.searchParams.has('moduleName')) {
  const { start } = await import('./service');
  start(launchParameters(address), rootTag);
} else {
  const { showLaunchPage } = await import('./launchPage');
  showLaunchPage(rootTag);
}
