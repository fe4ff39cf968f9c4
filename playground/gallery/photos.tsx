import { StyleSheet } from 'react-native';
import { PhotoGrid, uploadPhotos, usePhotos } from '../../src/trelliskit/photos';
import { Gallery } from '../../src/trelliskit/photos/Gallery';
import { useService } from '../../src/trelliskit/service';
import { Button, Card, ScrollPage } from '../../src/trelliskit/views';
import { Text } from '../../src/trelliskit/views/text';
import { svgDataUrl } from '../platform/drawing';
import type { GalleryExample } from './example';

const createPicture = (width: number, height: number, color: string, text: string) =>
  svgDataUrl(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">
      <rect width="100%" height="100%" fill="${color}"/>
      <text x="50%" y="50%" font-size="300" text-anchor="middle" fill="white">${text}</text></svg>`,
  );

const pictures = [
  createPicture(2000, 1500, '#4f6d8f', '一'),
  createPicture(1500, 2000, '#8f5f4f', '二'),
  createPicture(2000, 500, '#4f8f6a', '三'),
];

function Photos() {
  const { service, toast } = useService();
  const photos = usePhotos(3);
  const feedback = usePhotos(3, { formKind: 'feedback' });
  const upload = async () => {
    const results = await uploadPhotos(service, photos.photos, async content => {
      await new Promise(done => setTimeout(done, 1500));
      return { ok: true, code: '0', message: '', data: content.length };
    });
    toast(results ? `已上传：${results.join('、')}` : '没有上传');
  };
  return (
    <ScrollPage>
      <Card style={styles.card}>
        <Text>最多支持3张</Text>
        <PhotoGrid {...photos} />
        <Button text="上传" onPress={upload} />
      </Card>
      <Card style={styles.card}>
        <Text>图片（选填，提供问题截图)</Text>
        <PhotoGrid {...feedback} isAddTileFirst />
      </Card>
      <Card style={styles.card}>
        <Text>只能查看</Text>
        <PhotoGrid photos={pictures} onOpen={() => {}} tileSize={57} />
      </Card>
    </ScrollPage>
  );
}

const styles = StyleSheet.create({ card: { gap: 12 } });

export const photoExamples: Record<string, GalleryExample> = {
  photos: { title: '添加图片', View: Photos },
  pictures: { title: '查看图片', View: () => <Gallery pictures={pictures} /> },
};
