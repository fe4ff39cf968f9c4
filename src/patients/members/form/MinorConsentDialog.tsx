import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SelectableRow } from '../../../trelliskit/form';
import { Dialog } from '../../../trelliskit/overlay/dialog';
import { ageFromBirthday } from '../../../trelliskit/rules/person';
import { useNavigate } from '../../../trelliskit/screens/navigation';
import { useService } from '../../../trelliskit/service';
import { Pressable } from '../../../trelliskit/views/pressable';
import { Text } from '../../../trelliskit/views/text';
import { colors, usePalette } from '../../../trelliskit/views/theme';

type Consenter = 'minor' | 'guardian';
type Outcome = 'agreed' | 'refused' | 'policy';

interface MinorConsentDialogProps {
  age: number;
  /** A ref that remembers the selected option, so that it is still selected when the dialog reopens. */
  savedConsenter: { current?: Consenter };
  onClose(outcome: Outcome): void;
}

const consenterOptions: readonly (readonly [consenter: Consenter, text: string])[] = [
  ['minor', '我是年满14周岁未成年人本人，我已阅读并同意隐私政策'],
  ['guardian', '我是未成年人父母或监护人，我已阅读并同意隐私政策'],
];

function MinorConsentDialog({ age, savedConsenter, onClose }: MinorConsentDialogProps) {
  const [selectedConsenter, setSelectedConsenter] = useState(savedConsenter.current);
  const [showsSelectionError, setShowsSelectionError] = useState(false);
  const { primary } = usePalette();
  const availableOptions = consenterOptions.filter(([consenter]) => age >= 14 || consenter === 'guardian');
  const handlePress = (index: number) => {
    if (index === 0) onClose('refused');
    else if (availableOptions.some(([consenter]) => consenter === selectedConsenter)) onClose('agreed');
    else setShowsSelectionError(true);
  };
  const selectConsenter = (consenter: Consenter) => {
    savedConsenter.current = consenter;
    setShowsSelectionError(false);
    setSelectedConsenter(consenter);
  };
  return (
    <Dialog
      buttons={['不同意', '同意']}
      onPress={handlePress}
      text={
        <>
          <Text style={styles.text}>
            当前添加就诊人为未成年人，请阅读隐私政策中关于《我们如何处理未成年人的个人信息》的章节后继续
          </Text>
          <Pressable style={styles.link} onPress={() => onClose('policy')} accessibilityRole="link">
            <Text style={{ color: primary }}>点击查阅《隐私政策》</Text>
          </Pressable>
          <View accessibilityRole="radiogroup">
            {availableOptions.map(([consenter, text]) => (
              <SelectableRow
                key={consenter}
                text={text}
                selected={consenter === selectedConsenter}
                onSelect={() => selectConsenter(consenter)}
              />
            ))}
          </View>
          {showsSelectionError && (
            <Text style={styles.error} accessibilityRole="alert">
              请阅读并同意隐私政策
            </Text>
          )}
        </>
      }
    />
  );
}

/**
 * Returns a function to call with a member's birthday before saving the member. If the member is under 18, the function
 * asks for consent. It resolves to whether the member may be saved.
 */
export function useMinorConsent(): (birthday: string) => Promise<boolean> {
  const { show } = useService();
  const navigate = useNavigate();
  const savedConsenter = useRef<Consenter>(undefined);
  return async birthday => {
    const age = ageFromBirthday(birthday);
    if (age === undefined || age >= 18) return true;
    const outcome = await show<Outcome>(
      close => <MinorConsentDialog age={age} savedConsenter={savedConsenter} onClose={close} />,
      {
        dim: 0.3,
      },
    );
    if (outcome === 'policy') navigate('PrivacyPolicyAge');
    return outcome === 'agreed';
  };
}

const styles = StyleSheet.create({
  text: { lineHeight: 23, color: colors.secondaryText },
  link: {
    minHeight: 44,
    borderRadius: 8,
    backgroundColor: colors.page,
    alignItems: 'center',
    justifyContent: 'center',
  },
  error: { fontSize: 14, color: colors.error },
});
