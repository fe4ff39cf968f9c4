import { StyleSheet } from 'react-native';
import type { Service } from '../../trelliskit/service';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import type { ReportClassChoice } from '../record';
import { ReportClassPanel } from './ReportClassPanel';

/** Lets the user change a document's type and subtype. Resolves to `undefined` if the user cancels. */
export const pickReportClass = ({ showSheet }: Service, selected: ReportClassChoice) =>
  showSheet<ReportClassChoice>(close => <ReportClassDialog selected={selected} close={close} />);

interface ReportClassDialogProps {
  selected: ReportClassChoice;
  close(choice?: ReportClassChoice): void;
}

const ReportClassDialog = ({ selected, close }: ReportClassDialogProps) => (
  <ReportClassPanel title="编辑分类" selected={selected} onSelect={close}>
    <Pressable style={styles.cancel} onPress={() => close()} accessibilityRole="button">
      <Text style={styles.text}>取消</Text>
    </Pressable>
  </ReportClassPanel>
);

const styles = StyleSheet.create({
  cancel: { height: 50, justifyContent: 'center', paddingLeft: 16 },
  text: { fontSize: 16, color: '#FFFFFF' },
});
