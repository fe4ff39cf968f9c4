import { StyleSheet, View } from 'react-native';
import { useHeader } from '../../trelliskit/screens/header';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { Card, ScrollPage } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { Heading } from '../../trelliskit/views/facts';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';

/** Indents the first line of a paragraph. Empty text is replaced with a placeholder. */
const formatParagraph = (text: string) => `　　${text || '暂无'}`;

export function DeptDetailPage({ route }: ScreenProps<'DeptDetailPage'>) {
  const { name, introduction } = route.params.item;
  useHeader({ title: '科室介绍' });
  return (
    <ScrollPage>
      <Card>
        <Text style={[styles.name, styles.centred]}>{name}</Text>
        <Text style={styles.text}>{formatParagraph(introduction)}</Text>
      </Card>
    </ScrollPage>
  );
}

export function DoctorInfoDetailPage({ route }: ScreenProps<'DoctorInfoDetailPage'>) {
  const { doctorName, title, deptName, headImg, introduction } = route.params.item;
  useHeader({ title: '专家介绍' });
  return (
    <ScrollPage>
      <Card style={styles.header}>
        <RoundAvatar source={headImg} height={80} />
        <View style={styles.texts}>
          <Text style={styles.name}>{doctorName}</Text>
          {!!title && <Text style={styles.details}>{title}</Text>}
          <Text style={styles.details}>{deptName}</Text>
        </View>
      </Card>
      <Card>
        <Heading text="专家介绍" />
        <Text style={styles.text}>{formatParagraph(introduction)}</Text>
      </Card>
    </ScrollPage>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  texts: { flex: 1, gap: 2 },
  name: { fontSize: 18, lineHeight: 28, fontWeight: '600' },
  centred: { marginBottom: 8, textAlign: 'center' },
  details: { fontSize: 15, lineHeight: 22, color: colors.tertiaryText },
  text: { fontSize: 16, lineHeight: 27 },
});
