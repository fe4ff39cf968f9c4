import { useRoute } from '@react-navigation/native';
import { AppRegistry, type RootTag } from 'react-native';
import { ServiceProvider } from '../../src/shell/Root';
import { startService } from '../../src/shell/startService';
import { picturePage } from '../../src/trelliskit/photos/route';
import { useHeader } from '../../src/trelliskit/screens/header';
import type { Routes } from '../../src/trelliskit/screens/navigation';
import { defineService } from '../../src/trelliskit/screens/service';
import { EmptyView } from '../../src/trelliskit/screens/states';
import { useService } from '../../src/trelliskit/service';
import { useMount } from '../../src/trelliskit/service/hooks';
import { Button } from '../../src/trelliskit/views';
import { simulateBackKey } from '../host/backKey';
import { parseLaunchUrl } from '../launch';
import type { GalleryExample } from './example';
import { examples } from './examples';

const noop = () => {};

function ExampleScreen() {
  const service = useService();
  const { title, rightButton, open, View } = examples[useRoute().name] as GalleryExample;
  useHeader({ title, rightButton: rightButton ? [rightButton, noop] : undefined });
  useMount(() => void open?.(service));
  return View ? (
    <View />
  ) : (
    <EmptyView title={title} action={<Button text="再打开" onPress={() => open?.(service)} />} />
  );
}

/**
 * Shows one example from the component gallery. The example runs as a screen inside a service, so that it looks and
 * behaves as it would in the app.
 */
export function showExample(name: string, app: string, element: HTMLElement) {
  simulateBackKey();
  const parameters = parseLaunchUrl(new URL(`/?app=${app}`, location.href));
  const service = startService(parameters);
  const routes = {
    [name]: ExampleScreen,
    ...{ PreviewPicturePage: picturePage, PreviewPicture: picturePage },
    ...examples[name]?.routes,
  };
  const Service = defineService({ routes: routes as Routes });
  AppRegistry.registerComponent('piece', () => () => (
    <ServiceProvider service={service}>
      <Service Parmas={parameters} />
    </ServiceProvider>
  ));
  // In a browser, `rootTag` takes the DOM element to render into, so the type needs a cast.
  AppRegistry.runApplication('piece', { initialProps: {}, rootTag: element as unknown as RootTag });
}
