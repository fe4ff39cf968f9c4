import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { Pager } from '../../trelliskit/views/pager';
import { Text } from '../../trelliskit/views/text';
import { type ReportClassChoice, unclassifiedChoice } from '../record';
import { ReportClassTable, typeIndexOf } from './classes';
import { ReportClassPanel } from './ReportClassPanel';

/**
 * Lets the user assign a report category to each new photo. The bottom panel sets the category of the visible photo.
 */
export function ReportNoUploadAllImage({ route }: ScreenProps<'ReportNoUploadAllImage'>) {
  const { toast } = useService();
  const { photos, callBack: onFinish } = route.params;
  const closeScreen = useCloseScreen();
  const [photoIndex, setPhotoIndex] = useState(0);
  const [classChoices, setClassChoices] = useState<Readonly<Record<number, ReportClassChoice>>>({});
  const currentChoice = classChoices[photoIndex];

  const finish = (finalChoices?: ReportClassChoice[]) => {
    if (closeScreen()) onFinish(finalChoices);
  };
  useHeader({
    title: '报告分类',
    onBack: () => finish(),
    backStyle: 'cancel',
    leaveWarning: '确定放弃上传图片吗？',
    rightButton: [
      '下一步',
      () => finish(photos.map((_, index) => classChoices[index] ?? unclassifiedChoice)),
    ],
    isRightButtonBold: true,
  });

  const reportTypeName = ReportClassTable[typeIndexOf(currentChoice)]?.reportTypeName;
  return (
    <View style={styles.page}>
      <Pager
        page={photoIndex}
        onPageChange={setPhotoIndex}
        disableSwipe={photos.length === 1}
        peekWidth={photos.length > 1 ? 28 : 0}
        onSwipePastEnd={end => toast(end === 'first' ? '已经是第一页了' : '已经是最后一页了')}
      >
        {photos.map((photo, index) => (
          <View key={photo} style={styles.frame}>
            {/* Only the current photo and its neighbours are rendered, to save memory. */}
            {Math.abs(index - photoIndex) <= 1 && (
              <Image
                source={{ uri: photo }}
                resizeMode="contain"
                style={styles.photo}
                accessibilityLabel={`图片${index + 1}`}
              />
            )}
          </View>
        ))}
      </Pager>
      <ReportClassPanel
        key={photoIndex}
        title={currentChoice ? `${reportTypeName}-${currentChoice.reportClass}` : '选择分类'}
        selected={currentChoice}
        onSelect={newChoice => setClassChoices(previous => ({ ...previous, [photoIndex]: newChoice }))}
      >
        <Text style={styles.count}>{`${photoIndex + 1}/${photos.length}`}</Text>
      </ReportClassPanel>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  frame: { flex: 1, paddingHorizontal: 6, paddingVertical: 12 },
  count: { fontSize: 16, color: '#FFFFFF' },
  photo: { flex: 1, borderRadius: 4, backgroundColor: '#E4E7EC' },
});
