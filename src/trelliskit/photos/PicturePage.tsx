import { useHeader } from '../screens/header';
import { Gallery } from './Gallery';
import type { PictureParams } from './route';

export function PicturePage({ route }: { route: { params: PictureParams } }) {
  useHeader({ title: '图片预览' });
  return <Gallery {...route.params} />;
}
