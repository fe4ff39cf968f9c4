import { SafeAreaProviderCompat } from '@react-navigation/elements';
import { useRoute } from '@react-navigation/native';
import { AppRegistry, type RootTag } from 'react-native';
import { SessionContext } from '../../src/trelliskit/data';
import { OverlayLayer } from '../../src/trelliskit/overlay';
import { defineService, useHeader } from '../../src/trelliskit/service';
import { startSession } from '../../src/trelliskit/session';
import { launchParameters } from '../launch';
import { type Piece, pieces } from './pieces';

function PieceScreen() {
  const { title, View } = pieces[useRoute().name] as Piece;
  useHeader({ title });
  return <View />;
}

/** One piece as a screen of a running service, so that it looks and works as there. */
export function showPiece(name: string, app: string, element: HTMLElement) {
  const parameters = launchParameters(new URL(`/?app=${app}`, location.href));
  const session = startSession(parameters);
  const Service = defineService({ routes: { [name]: PieceScreen } });
  AppRegistry.registerComponent('piece', () => () => (
    <SafeAreaProviderCompat>
      <SessionContext value={session}>
        <Service Parmas={parameters} />
        <OverlayLayer of={session} />
      </SessionContext>
    </SafeAreaProviderCompat>
  ));
  AppRegistry.runApplication('piece', { initialProps: {}, rootTag: element as unknown as RootTag }); // in a browser the element itself
}
