import { useHeader } from '../screens/header';
import { Gallery } from './Gallery';
import type { Pictures } from './route';

export function PicturePage({ route }: { route: { params: Pictures } }) {
  useHeader({ title: '图片预览' });
  return <Gallery {...route.params} />;
}
