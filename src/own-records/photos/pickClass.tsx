import { Pressable, View } from 'react-native';
import { show } from '../../trelliskit/overlay';
import { Text } from '../../trelliskit/views/text';
import type { ReportClassChoice } from '../record';
import { useBarStyles } from './bar';
import { ClassPanel } from './ClassPanel';

/** Lets the user give a document another class; nothing when it stays as it was. */
export const pickClass = (chosen: ReportClassChoice) =>
  show<ReportClassChoice>(close => <ReportClassDialog chosen={chosen} close={close} />, {
    from: 'bottom',
    outside: close => close(),
  });

interface ReportClassDialogProps {
  chosen: ReportClassChoice;
  close(choice?: ReportClassChoice): void;
}

function ReportClassDialog({ chosen, close }: ReportClassDialogProps) {
  const themed = useBarStyles();
  return (
    <View>
      <View style={[themed.bar, themed.sheet]}>
        <Text style={themed.title}>编辑分类</Text>
        <Pressable style={themed.action} onPress={() => close()} accessibilityRole="button">
          <Text style={themed.text}>取消</Text>
        </Pressable>
      </View>
      <ClassPanel chosen={chosen} choose={close} />
    </View>
  );
}
