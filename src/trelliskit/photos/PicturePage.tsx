import { useHeader } from '../screens/header';
import type { Pictures } from '.';
import { Gallery } from './Gallery';

export function PicturePage({ route }: { route: { params: Pictures } }) {
  useHeader({ title: '图片预览' });
  return <Gallery {...route.params} />;
}
