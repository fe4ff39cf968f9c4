import MapPin from 'lucide-react-native/icons/map-pin';
import { useHeader } from '../../trelliskit/screens/header';
import { EmptyView } from '../../trelliskit/screens/states';
import { useBottomInset } from '../../trelliskit/views';
import { HtmlView } from '../../trelliskit/web/htmlView';
import type { Coordinates } from '../../trelliskit/with-host/places';
import { medicineSettings } from '../settings';
import { WithPosition } from './WithPosition';

/** Returns the URL of the map provider's page that shows pharmacies within five kilometres. */
function mapUrlOf({ longitude, latitude }: Coordinates): string {
  const { baseUrl, key } = medicineSettings.map;
  const keywords = encodeURIComponent('附近药店');
  const mapOptions = 'defaultIndex=1&defaultView=map&searchRadius=5000';
  return `${baseUrl}/around/?locations=${longitude},${latitude}&keywords=${keywords}&${mapOptions}&key=${key}&platform=mobile`;
}

/** Shows nearby pharmacies on a web map. */
export function NearHosPage() {
  const bottomInset = useBottomInset();
  useHeader({ title: '附近药店' });
  if (!medicineSettings.map.baseUrl) return <EmptyView icon={MapPin} title="该服务暂未开放" />;
  return (
    <WithPosition>
      {position => (
        <HtmlView
          url={mapUrlOf(position)}
          javaScriptEnabled
          label="附近药店"
          style={{ marginBottom: bottomInset }}
        />
      )}
    </WithPosition>
  );
}
