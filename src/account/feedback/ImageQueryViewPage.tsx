import { Image, StyleSheet } from 'react-native';
import { useHeader } from '../../trelliskit/screens/header';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { Card, ScrollPage } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';

/** Shows a small preview of a picture. */
export function ImageQueryViewPage({ route }: ScreenProps<'ImageQueryViewPage'>) {
  useHeader({ title: '图片预览' });
  return (
    <ScrollPage>
      <Card style={styles.card}>
        <Text>图片预览</Text>
        <Image source={route.params.item} style={styles.picture} />
      </Card>
    </ScrollPage>
  );
}

const styles = StyleSheet.create({ card: { gap: 12 }, picture: { width: 100, height: 100 } });
